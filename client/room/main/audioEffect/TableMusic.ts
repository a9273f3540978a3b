import { AudioSource, prepareSound } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { audio, AudioChannel, audioSwitch } from '#client/framework/audio/audio-index.ts';
import type { TimerHandle } from '#client/framework/retainer/retainer-scheduler.ts';
import { newest } from '#client/framework/shared/oneAtATime.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { XObject } from '#client/framework/x-object.ts';
import { type SoundRoute, resCfg } from '#client/src/framework/resMgr/res-config.ts';

const RETRIES = 3;
/** Milliseconds that the native apps need between two tracks. */
const NATIVE_PAUSE = 100;

/**
 * The track that plays in place of the room's music, one at a time. Whatever starts or stops a track makes an earlier one
 * that is still on its way give up.
 */
export class TableMusic extends XObject {
  private source: AudioSource | null = null;
  private rest: TimerHandle | undefined;

  get isPlaying(): boolean {
    return this.source !== null;
  }

  /** `ended`: the track came to its end, or there is nothing to hear of it. */
  async play(key: string, options: { volume: number; loop?: boolean }, ended?: () => void): Promise<void> {
    this.stop();
    const isLatest = newest(this, 'track');
    const { value: clip } = await this.retainer.load(resCfg.sound[key] as SoundRoute, { retry: RETRIES });
    if (clip && game.ISAPP === 1) await sleep(NATIVE_PAUSE);
    const ready = clip && prepareSound(clip);
    if (ready) await ready;
    if (!isLatest()) return;
    if (!clip || !audioSwitch.getMusicIsOpen) {
      ended?.();
      return;
    }
    audio.stopByChannel(AudioChannel.Music);
    this.source = Object.assign(new AudioSource(), { clip, ...options });
    this.source.onEnded = () => {
      this.source = null;
      ended?.();
    };
    this.source.play();
  }

  /** For so many seconds there is no music, since another tune plays. */
  giveWay(seconds: number, ended: () => void): void {
    this.stop();
    audio.stopByChannel(AudioChannel.Music);
    this.source = new AudioSource();
    const goOn = (): void => {
      this.source = null;
      ended();
    };
    this.rest = this.retainer.setTimeout(goOn, seconds * 1000);
  }

  stop(): void {
    newest(this, 'track');
    this.retainer.clearTimeout(this.rest);
    this.source?.stop();
    this.source = null;
  }
}

/** From its start, in place of what plays. */
export function playRoomMusic(): void {
  audio.playMusic(R.gameSound.music.bgm_room);
}
