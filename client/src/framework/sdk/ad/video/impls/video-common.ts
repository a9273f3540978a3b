import { audio, AudioChannel, audioSwitch } from '#client/framework/audio/audio-index.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { waits } from '#client/framework/waits/waits-root.ts';
import { globle } from '../../../../../common/Globle.ts';
import { AdConfigBase, PALVideoAd, VideoAd } from '../video-base.ts';

/** Sources of a reward: 1 a share, 2 a video. */
export const BY_VIDEO = 2;

/** Videos can't be watched during a hand. */
export function mayWatch(): boolean {
  const may = globle.checkWatchTVSceneType();
  if (!may) toast.show('牌局结束后或返回大厅再观看吧~');
  return may;
}

export const tellNoAd = (): void => toast.show('未获取到适合的广告，请稍后再试');

/** Timeout for the start of a video. */
export const AD_TIMEOUT_MS = 20_000;

/** Shows the waiting view until the video starts. `giveUp` runs after the timeout. Returns a function that ends the wait. */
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
  }, AD_TIMEOUT_MS);
  return end;
}

/** Starts the music again, which the host's video has stopped. */
export function wakeMusic(): void {
  if (!audioSwitch.getMusicIsOpen) return;
  audio.pauseByChannel(AudioChannel.Music);
  audio.resumeByChannel(AudioChannel.Music);
}

type Units = Record<string, string | string[]>;

/** The video service of a host: its ad units by placement, and its class. */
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
