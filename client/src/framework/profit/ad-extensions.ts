import { game } from '#client/core/data/GameData.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { apc } from '#client/framework/apc.ts';
import { Scene } from '#protocol/numbers.ts';
import { setDayVideoCount } from '../../common/mod/functions/reports.ts';
import Dot from '../dot/Dot.ts';
import DotData, { type DotEntry, type DotName } from '../dot/DotData.ts';
import type { VideoListeners } from '../sdk/ad/video/video-base.ts';
import { videoAd } from '../sdk/ad/video/video-entry.ts';
import { share } from '../sdk/share/share-entry.ts';
import { sendCard, type ShareOptions } from './share-extensions.ts';

declare global {
  interface ApcMembers {
    AdExtensions: typeof AdExtensions;
  }
}

interface VideoOptions {
  showDot?: DotEntry;
  /** Shared if there is no video. */
  shareData?: ShareOptions;
  listener?: Pick<VideoListeners, 'onShow' | 'onFinish' | 'onError' | 'onError2' | 'onShowComplete'>;
}

/** Records a tracking point, at a table with its game type and base score. */
function markVideo(name: DotName): void {
  const stakes = game.SCENE === Scene.Room ? { gameType: table.gametype, baseScore: table.score.baseScore } : {};
  void Dot.pickDot(DotData.dotName[name], '', { ...stakes, nowDot: true });
}

export const AdExtensions = {
  /** Shows a rewarded video. All screens use this. The listener gets the result. */
  showVideo(placement: string, { showDot, shareData, listener = {} }: VideoOptions = {}): void {
    const video = videoAd.ins.getAdIns(placement);
    const onShowReport = showDot && ((): void => void Dot.pickDot(showDot));
    video.outListener = {
      onShowReport,
      changeToShare: shareData && (() => shareInstead(shareData, listener)),
      onShow() {
        setDayVideoCount();
        markVideo('tv_start');
        onShowReport?.();
        listener.onShow?.();
      },
      onFinish(finished, way) {
        markVideo('tv_end');
        listener.onFinish?.(finished, way);
      },
      onError(message, code) {
        listener.onError?.(message, code);
        markVideo('tv_error');
      },
      onError2(error) {
        listener.onError2?.(error);
        markVideo('tv_error');
      },
      onShowComplete: () => listener.onShowComplete?.(),
    };
    video.show();
  },
};

function shareInstead(content: ShareOptions, listener: NonNullable<VideoOptions['listener']>): void {
  const { helper } = share.ins;
  helper.setShareCallback(listener.onFinish ?? null);
  helper.isVideoToShare = true;
  sendCard(content);
}

apc.defineVar('AdExtensions', AdExtensions);
