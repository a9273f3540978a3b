// A light that runs around a ring of cells and stops at the drawn one.

import { type Node, stopTweens, tween } from '#engine';
import { playTick } from '#client/framework/audio/clicks.ts';

/** The light runs to the first cell, then four rounds, then to the drawn cell. */
const stepsBetween = (from: number, to: number, cells: number): number => 4 * cells + to + (cells - from);

/** Duration of a step in seconds. The light is slow at the beginning and end, and fastest in the middle. */
export function stepTime(step: number, steps: number): number {
  const half = Math.ceil(steps / 2);
  return 0.03 * (2 * ((step + 1) / half - 1) ** 2 + 1);
}

/** Moves the light along the ring. The previous cell fades out. */
export function runLight(ring: Node, lights: readonly Node[], from: number, to: number): Promise<void> {
  const { length } = lights;
  const steps = stepsBetween(from, to, length);
  return new Promise((resolve) => {
    const run = tween(ring);
    for (let step = 0; step < steps; step++) {
      run.delay(stepTime(step, steps)).call(() => {
        playTick();
        fade(lights[(from + step) % length]!);
        show(lights[(from + step + 1) % length]!);
      });
    }
    run.call(() => resolve()).start();
  });
}

export function show(light: Node): void {
  stopTweens(light);
  light.active = true;
  light.opacity = 255;
}

function fade(light: Node): void {
  tween(light)
    .to(0.1, { opacity: 0 })
    .call(() => (light.active = false))
    .start();
}

/** Blinks twice. */
export function blink(light: Node): Promise<void> {
  show(light);
  const smooth = { easing: 'smooth' } as const;
  return new Promise((resolve) => {
    tween(light)
      .to(0.3, { opacity: 0 }, smooth)
      .to(0.3, { opacity: 255 }, smooth)
      .to(0.3, { opacity: 0 }, smooth)
      .to(0.3, { opacity: 255 }, smooth)
      .call(() => resolve())
      .start();
  });
}
