// Sounds of taps, rewards and closing dialogs. Sounds that belong to one tap or one purchase are played only once.

import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { Scene } from '#protocol/numbers.ts';
import { storage } from '../persist/storage.ts';
import { audio } from './audio-index.ts';
import type { AudioRoute } from './audio-manager.ts';

/** The farm has its own switch for effects. */
const isSilent = (): boolean => game.SCENE === Scene.Farm && storage.get('setting').audio === 0;

/** Plays an effect, unless the farm's own switch has muted it. */
export function playShared(sound: AudioRoute): void {
  if (!isSilent()) audio.playAudio(sound);
}

/** Number of sounds that taps have made so far. */
let soundCount = 0;
/** Time of the last click or closing sound, in ms. */
let clickedAt = -Infinity;
/** A dialog that closes within this time after a click or another closing dialog makes no further sound. */
const ONE_TAP_MS = 250;

/** Time of the last tick, in ms. */
let tickedAt = -Infinity;
/** Minimum time between two ticks: several prizes that pass in one frame tick once, or it would be loud. */
const TICK_INTERVAL_MS = 20;

/** The tick of a wheel or a running light for each prize that it passes. */
export function playTick(): void {
  if (performance.now() - tickedAt < TICK_INTERVAL_MS) return;
  tickedAt = performance.now();
  playShared(R.gameSound.sound.poker_effect.selectCardSound);
}

/** Time of the last reward sound, in ms. */
let celebratedAt = -Infinity;
/** Minimum time between two reward sounds: one purchase may bring several rewards, such as a pass and a noble level. */
const GAIN_INTERVAL_MS = 500;

/** The sound of a reward, a new level or another gain. */
export function playGain(sound: AudioRoute): void {
  if (performance.now() - celebratedAt < GAIN_INTERVAL_MS) return;
  celebratedAt = performance.now();
  playShared(sound);
}

export function playClickAudio(): void {
  soundCount++;
  clickedAt = performance.now();
  const sound = game.SCENE === Scene.Farm ? farm.manor?.audio.click : undefined;
  playShared(sound ?? R.gameSound.sound.public.btn_click_new);
}

/** Marks that the tap has made its own sound, so the click is left out. */
export function noteSound(): void {
  soundCount++;
}

/** The sound of a prize wheel or running light that the player starts. Replaces the click. */
export function playDraw(): void {
  soundCount++;
  playShared(R.gameSound.sound.public.btn_draw);
}

/** The sound of a closing dialog. Left out if the tap has just clicked. */
export function playCloseAudio(): void {
  soundCount++;
  if (performance.now() - clickedAt < ONE_TAP_MS) return;
  clickedAt = performance.now();
  playShared(R.gameSound.sound.public.btn_close);
}

/** The last touch that made a sound. Several nodes may receive the same touch. */
let heard: object | undefined;

/** Runs the handler of a tap, and plays a click unless the handler has made a sound of its own. */
export function withClick<T>(touch: object, work: () => T): T {
  const before = soundCount;
  try {
    return work();
  } finally {
    if (soundCount === before && touch !== heard) playClickAudio();
    heard = touch;
  }
}
