import type { AudioClip } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { Scene } from '#protocol/numbers.ts';
import { events } from '../event/event-hub.ts';
import { storage } from '../persist/storage.ts';
import type { AssetRoute } from '../res/res-route.ts';
import { AudioEnum } from './audio-events.ts';
import { AudioChannel, type AudioManager } from './audio-manager.ts';

const tune = (name: string): AssetRoute<AudioClip> => ({ bundle: 'gameSound', path: `/music/${name}` });

/** The player's switches for music and sound effects: 1 is on, 0 is off. */
export class AudioSwitch {
  readonly settings = { music: 1, sound: 1 };

  constructor(private readonly audio: AudioManager) {
    audio.audioSwitch = this;
    this.initSwitch();
  }

  get getMusicIsOpen(): boolean {
    return this.settings.music === 1;
  }

  get getAudioIsOpen(): boolean {
    return this.settings.sound === 1;
  }

  initSwitch(): void {
    this.settings.music = stored(AudioEnum.MusicStorage);
    this.settings.sound = stored(AudioEnum.SoundStorage);
    events.on('MusicSwitch', this.onChangeMusicSwitch, this);
    events.on('SoundSwitch', this.onChangeSoundSwitch, this);
  }

  onChangeMusicSwitch(on: boolean): void {
    this.settings.music = on ? 1 : 0;
    this.setSwitchState(0, true);
  }

  onChangeSoundSwitch(on: boolean): void {
    this.settings.sound = on ? 1 : 0;
    this.setSwitchState(1);
  }

  /**
   * Stores and applies a switch: 0 for music, 1 for effects. The farm has a music switch of its own; it is ignored when the
   * player has just switched music on (`chosen`).
   */
  setSwitchState(kind: number, chosen = false): void {
    if (kind === 1) {
      storage.set(AudioEnum.SoundStorage, this.getAudioIsOpen ? '1' : '0');
      if (!this.getAudioIsOpen) this.audio.stopByChannel(AudioChannel.Effect);
      return;
    }
    storage.set(AudioEnum.MusicStorage, this.getMusicIsOpen ? '1' : '0');
    const scene = game.SCENE ?? Scene.Login;
    if (this.getMusicIsOpen && scene === Scene.Login) return;
    this.audio.stopByChannel(AudioChannel.Music);
    const isOff = scene === Scene.Farm && !chosen && storage.get('setting').music === 0;
    const music = musicOf(scene);
    if (this.getMusicIsOpen && music && !isOff) this.audio.playMusic(music);
  }
}

const stored = (key: 'MusicStorage' | 'SoundStorage'): 0 | 1 => ((storage.get(key) || '1') === '1' ? 1 : 0);

function musicOf(scene: number): AssetRoute<AudioClip> | undefined {
  if (scene === Scene.Farm) return farm.manor?.audio.music;
  return tune(scene === Scene.Room ? 'bgm_room' : 'bgm_hall');
}
