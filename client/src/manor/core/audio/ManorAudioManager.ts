import type { AudioClip } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { apc } from '#client/framework/apc.ts';
import { audio } from '#client/framework/audio/audio-index.ts';
import { AudioChannel, type AudioPlayingData } from '#client/framework/audio/audio-manager.ts';
import { noteSound } from '#client/framework/audio/clicks.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { res } from '#client/framework/res/res-root.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { Task } from '#client/framework/shared/task/task.ts';
import { GameMusicConfigTable } from '../../../generated/GameMusicConfigTable/GameMusicConfigTable.ts';

declare global {
  interface Doors {
    ManorAudioID?: typeof ManorAudioID;
  }
}

export enum ManorAudioID {
  ManorMusic = 1,
  Plant,
  PlantOver,
  BuildSuccess,
  Bus,
  Chicken,
  Cow,
  Sheep,
  Prohibit,
  GetReward,
  InterfaceOpen,
  CLICK,
  Factory,
}

const sounds = R['manor-res'].sound;

const playCooldown = 0.5;

/** The farm's sounds. The farm has its own sound switches. */
export class ManorAudioManager {
  readonly playCooldown = playCooldown;
  /** When each effect was last played, in seconds. */
  private readonly _audioThrottleCache = new Map<number, number>();
  musicPlayingData: AudioPlayingData | null = null;
  /** Looping sounds, including those that are still loading. */
  private readonly loops = new Map<number, Task<AudioPlayingData>>();

  get isMusicPlaying(): boolean {
    if (!this.musicPlayingData?.isPlaying) this.musicPlayingData = null;
    return this.musicPlayingData !== null;
  }

  getSound(id: number): AssetRoute<AudioClip> {
    const file = GameMusicConfigTable.get(id)?.musicResources ?? '';
    return sounds[file.split('.')[0] as keyof typeof sounds] as AssetRoute<AudioClip>;
  }

  /** Background music of the farm, and the sound of a tap. */
  get music(): AssetRoute<AudioClip> {
    return this.getSound(ManorAudioID.ManorMusic);
  }
  get click(): AssetRoute<AudioClip> {
    return this.getSound(ManorAudioID.CLICK);
  }

  playManorAudio(id: number, loop = false): void {
    if (storage.get('setting').audio === 0) return;
    if (loop) {
      this.stopManorAudio(id);
      const playing = audio.playAudio(this.getSound(id), { loop });
      if (playing instanceof Task) this.loops.set(id, playing);
    } else if (this.mayPlay(id)) {
      noteSound();
      void audio.playAudio(this.getSound(id));
    }
  }

  private mayPlay(id: number): boolean {
    if (id === ManorAudioID.CLICK) return true;
    const now = serverNow() / 1000;
    if (now - (this._audioThrottleCache.get(id) ?? 0) < playCooldown) return false;
    this._audioThrottleCache.set(id, now);
    return true;
  }

  stopManorAudio(id: number): void {
    this.loops.get(id)?.cancel();
    this.loops.delete(id);
    const clip = res.get(this.getSound(id));
    if (clip) audio.stopByClip(clip);
  }

  stopAll(channel: AudioChannel): void {
    audio.stopByChannel(channel);
  }

  playManorMusic(id: number, loop = true): void {
    if (this.isMusicPlaying) return;
    if (storage.get('setting').music === 0) {
      audio.stopByChannel(AudioChannel.Music);
      return;
    }
    // The current music continues until the new one has loaded.
    void audio
      .playMusic(this.getSound(id), { loop })
      ?.then(({ value }) => void (this.musicPlayingData = value ?? null));
  }
}

apc.defineVar('ManorAudioID', ManorAudioID);
