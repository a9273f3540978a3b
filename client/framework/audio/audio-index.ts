import { AudioChannel, AudioManager } from './audio-manager.ts';
import { AudioSwitch } from './audio-switch.ts';

export const audio = new AudioManager({
  global: { maxAudioCount: 10 },
  [AudioChannel.Music]: { loop: true, maxAudioCount: 1 },
  [AudioChannel.Effect]: { maxAudioCount: 9 },
});
export const audioSwitch = new AudioSwitch(audio);

export { AudioChannel };
