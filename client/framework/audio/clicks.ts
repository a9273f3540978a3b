// The sounds of taps: one for all screens, and the farm has its own.

import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { Scene } from '#protocol/numbers.ts';
import { storage } from '../persist/storage.ts';
import { audio } from './audio-index.ts';
import type { AudioRoute } from './audio-manager.ts';

/** The farm has a switch for its effects. */
const isSilent = (): boolean => game.SCENE === Scene.Farm && storage.get('setting').audio === 0;

/** What all places share, such as the sound of a reward. */
export function playShared(sound: AudioRoute): void {
  if (!isSilent()) audio.playAudio(sound);
}

/** How many sounds taps have made. */
let count = 0;
/** When a click or a closing dialog was heard last, in milliseconds. */
let clickedAt = -Infinity;
/** Milliseconds in which a dialog that closes belongs to the click, or to another dialog that closed, before it. */
const ONE_TAP = 250;

/** When the last tick was heard, in milliseconds. */
let tickedAt = -Infinity;
/** Prizes that pass in one frame tick once: together, they would be loud. */
const BETWEEN_TICKS = 20;

/** Of a wheel or a light for each prize that passes: a card between spokes. */
export function playTick(): void {
  if (performance.now() - tickedAt < BETWEEN_TICKS) return;
  tickedAt = performance.now();
  playShared(R.gameSound.sound.poker_effect.selectCardSound);
}

/** When a gain was last celebrated, in milliseconds. */
let celebratedAt = -Infinity;
/** What one purchase brings, such as a pass and a noble level, is one reason to celebrate. */
const ONE_GAIN = 500;

/** Of a reward, a new level or whatever else the player has gained. */
export function playGain(sound: AudioRoute): void {
  if (performance.now() - celebratedAt < ONE_GAIN) return;
  celebratedAt = performance.now();
  playShared(sound);
}

export function playClickAudio(): void {
  count++;
  clickedAt = performance.now();
  const sound = game.SCENE === Scene.Farm ? farm.manor?.audio.click : undefined;
  playShared(sound ?? R.gameSound.sound.public.btn_click_new);
}

/** A tap that makes a sound of its own has no click. */
export function noteSound(): void {
  count++;
}

/** Of a wheel, or of a light over prizes, that the player sets going. It takes the place of the tap's click. */
export function playDraw(): void {
  count++;
  playShared(R.gameSound.sound.public.btn_draw);
}

/** Of a dialog that the player closes. If the tap has clicked already, this is enough. */
export function playCloseAudio(): void {
  count++;
  if (performance.now() - clickedAt < ONE_TAP) return;
  clickedAt = performance.now();
  playShared(R.gameSound.sound.public.btn_close);
}

/** The touch that was heard last. Several nodes may hear the same one. */
let heard: object | undefined;

/** Does what a tap asks for, with the sound that this makes itself, such as that of closing, or else with a click. */
export function withClick<T>(touch: object, work: () => T): T {
  const before = count;
  try {
    return work();
  } finally {
    if (count === before && touch !== heard) playClickAudio();
    heard = touch;
  }
}
