// The sounds of taps: one for all screens, and the farm has its own.
import { Scene } from '#client/protocol/numbers.ts';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { audio } from './audio-index.ts';

export function playClickAudio(): void {
  const sound = game.SCENE === Scene.Farm ? farm.manor?.audio.click : undefined;
  audio.playAudio(sound ?? R.gameSound.sound.public.btn_click_new);
}

/** Of a dialog that the player closes. */
export function playCloseAudio(): void {
  audio.playAudio(R.gameSound.sound.public.btn_close);
}
