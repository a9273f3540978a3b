import { apc } from '#client/framework/apc.ts';
import Dot from '../dot/Dot.ts';
import type { DotEntry } from '../dot/DotData.ts';
import type { ShareCallback } from '../sdk/share/share-base.ts';
import { share } from '../sdk/share/share-entry.ts';

declare global {
  interface ApcMembers {
    ShareExtensions: typeof ShareExtensions;
  }
}

export interface ShareOptions {
  title: string;
  query?: string;
  imageUrl: string | readonly string[];
  imageUrlId?: string;
  shareDot?: readonly DotEntry[];
  alwaysSuccess?: boolean;
}

export function sendCard({ title, query = '', imageUrl, imageUrlId = '', shareDot }: ShareOptions): void {
  if (shareDot?.[0]) void Dot.pickDot(shareDot[0]);
  share.ins.shareAppMessage({ title, query, imageUrl, imageUrlId });
}

export const ShareExtensions = {
  /** The callback hears whether the share counts. */
  share(options: ShareOptions, callback: ShareCallback): void {
    const { helper } = share.ins;
    helper.setShareCallback(callback);
    helper.isVideoToShare = true;
    helper.alwaySuccess = options.alwaysSuccess ?? false;
    sendCard(options);
  },
};

apc.defineVar('ShareExtensions', ShareExtensions);
