import { engine } from '#engine';

/** Milliseconds after which nobody waits for a frame any longer: a hidden page has none. */
const PATIENCE = 100;

/** Lets frames and other callbacks run meanwhile, also with 0. */
export const sleep = (milliseconds: number): Promise<void> =>
  new Promise((resolve) => void setTimeout(resolve, milliseconds));

export const nextJSTick = (callback: () => void): void => void setTimeout(callback, 0);

/** Once the next frame is drawn, with time for what else waits. */
export function nextFrame(): Promise<void> {
  return new Promise((resolve) => {
    const target = {};
    const go = (): void => {
      engine.off('after-draw', go, target);
      clearTimeout(timer);
      nextJSTick(resolve);
    };
    const timer = setTimeout(go, PATIENCE);
    engine.on('after-draw', go, target);
  });
}
