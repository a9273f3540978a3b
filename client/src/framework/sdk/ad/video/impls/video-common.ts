import { audio, AudioChannel, audioSwitch } from '#client/framework/audio/audio-index.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { globle } from '../../../../../common/Globle.ts';
import { AdConfigBase, PALVideoAd, VideoAd } from '../video-base.ts';

/** Of a reward: 1 a share, 2 a video. */
export const BY_VIDEO = 2;

/** Not while a hand is being played. */
export function mayWatch(): boolean {
  const may = globle.checkWatchTVSceneType();
  if (!may) toast.show('牌局结束后或返回大厅再观看吧~');
  return may;
}

export const tellNoAd = (): void => toast.show('未获取到适合的广告，请稍后再试');

/** Milliseconds until the picture must be there. */
export const AD_WITHIN = 20_000;

/** Holds the screen until the ad is there, or until it takes too long. The result ends the wait. */
export function waitForAd(giveUp: () => void): () => void {
  const waiting = waits.in(true, 0, { text: '广告准备中' });
  let isOver = false;
  const end = (): void => {
    clearTimeout(patience);
    if (!isOver) waits.out(waiting);
    isOver = true;
  };
  const patience = setTimeout(() => {
    end();
    giveUp();
  }, AD_WITHIN);
  return end;
}

/** The host's video has silenced it. */
export function wakeMusic(): void {
  if (!audioSwitch.getMusicIsOpen) return;
  audio.pauseByChannel(AudioChannel.Music);
  audio.resumeByChannel(AudioChannel.Music);
}

type Units = Record<string, string | string[]>;

/** The service of a host: its ad units by placement, and its kind of video. */
export const videoServiceOf = (
  units: () => Units,
  Video: new (id: string | readonly string[], isMulitiple: boolean) => VideoAd,
  isMulitiple = false,
): new () => PALVideoAd =>
  class extends PALVideoAd {
    override isMulitiple = isMulitiple;
    override createAdCfg(): AdConfigBase {
      return Object.assign(new AdConfigBase(), units());
    }
    override createAd(key: string): VideoAd {
      return new Video(this.getIdFormKeyWithSafe(key), this.isMulitiple);
    }
  };
