import { game } from '#client/core/data/GameData.ts';
import { apc } from '#client/framework/apc.ts';
import Dot from '../dot/Dot.ts';
import type { DotEntry } from '../dot/DotData.ts';
import { ChannelType } from '../sdk/base/enums/type.ts';
import { SdkUtil } from '../sdk/SdkUtil.ts';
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

/** Native channels that support sharing. */
export const SHARING_APPS: readonly number[] = [ChannelType.Ios, ChannelType.Tovrak];

/** The game's address with a query, for hosts that share links instead of cards. */
export const linkTo = (query: string): string => `${location.origin}${location.pathname}?${query.replace(/^&/, '')}`;

function shareFromApp({ title, query = '', imageUrl }: ShareOptions, callback: ShareCallback): void {
  const previewImageUrl = share.ins.helper.getFinalImgPath(imageUrl);
  SdkUtil.shareCb = () => callback(true, 1);
  SdkUtil.appShare({ title, infoTxt: title, shareUrl: linkTo(query), previewImageUrl, shareType: 1 });
}

export const ShareExtensions = {
  /** `callback` gets whether the share counts. */
  share(options: ShareOptions, callback: ShareCallback): void {
    if (game.ISAPP === 1 && SHARING_APPS.includes(game.PFID)) {
      shareFromApp(options, callback);
      return;
    }
    const { helper } = share.ins;
    helper.setShareCallback(callback);
    helper.isVideoToShare = true;
    helper.alwaySuccess = options.alwaysSuccess ?? false;
    sendCard(options);
  },
};

apc.defineVar('ShareExtensions', ShareExtensions);
