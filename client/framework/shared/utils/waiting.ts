import { engine } from '#engine';

/** Timeout for the next frame: a hidden page draws none. */
const FRAME_TIMEOUT_MS = 100;

/** Waits; frames and other callbacks run meanwhile, even with 0. */
export const sleep = (milliseconds: number): Promise<void> =>
  new Promise((resolve) => void setTimeout(resolve, milliseconds));

export const nextJSTick = (callback: () => void): void => void setTimeout(callback, 0);

/** Resolves after the next frame is drawn and pending callbacks have run. */
export function nextFrame(): Promise<void> {
  return new Promise((resolve) => {
    const target = {};
    const go = (): void => {
      engine.off('after-draw', go, target);
      clearTimeout(timer);
      nextJSTick(resolve);
    };
    const timer = setTimeout(go, FRAME_TIMEOUT_MS);
    engine.on('after-draw', go, target);
  });
}
