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
/** Pause that the native apps need between two tracks. */
const NATIVE_GAP_MS = 100;

/**
 * Plays one track at a time in place of the room's music. Starting or stopping a track cancels an earlier one that is still
 * loading.
 */
export class TableMusic extends XObject {
  private source: AudioSource | null = null;
  private rest: TimerHandle | undefined;

  get isPlaying(): boolean {
    return this.source !== null;
  }

  /** `ended` runs when the track has finished, or at once when it can't be heard. */
  async play(key: string, options: { volume: number; loop?: boolean }, ended?: () => void): Promise<void> {
    this.stop();
    const isLatest = newest(this, 'track');
    const { value: clip } = await this.retainer.load(resCfg.sound[key] as SoundRoute, { retry: RETRIES });
    if (clip && game.ISAPP === 1) await sleep(NATIVE_GAP_MS);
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

  /** Keeps the music silent for some seconds while another tune plays. */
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

/** Starts the room's music from its beginning, in place of what is playing. */
export function playRoomMusic(): void {
  audio.playMusic(R.gameSound.music.bgm_room);
}
