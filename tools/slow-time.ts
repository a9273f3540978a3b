// Replaces the timers and the clock of a page, so that time only passes when told to. Import it before everything else.

import { SteppedClock } from '../server/clock.ts';

export const clock = new SteppedClock();

const real = { later: setTimeout.bind(globalThis), now: Date.now.bind(Date) };
const cancels = new Map<number, () => void>();
let lastId = 0;

function start(work: () => void, ms = 0, repeats = false): number {
  const id = ++lastId;
  const wait = (): void => {
    const run = (): void => {
      if (repeats) wait();
      else cancels.delete(id);
      work();
    };
    cancels.set(id, clock.after(Math.max(1, ms), run));
  };
  wait();
  return id;
}

function stop(id?: number): void {
  cancels.get(id!)?.();
  cancels.delete(id!);
}

class SteppedDate extends Date {
  constructor(...given: unknown[]) {
    super(...((given.length > 0 ? given : [clock.now()]) as [number]));
  }
  static override now = (): number => clock.now();
}

Object.assign(globalThis, {
  Date: SteppedDate,
  setTimeout: (work: () => void, ms?: number) => start(work, ms),
  setInterval: (work: () => void, ms?: number) => start(work, ms, true),
  clearTimeout: stop,
  clearInterval: stop,
  requestAnimationFrame: () => 0,
});

const channel = new MessageChannel();
const waiting: (() => void)[] = [];
channel.port1.onmessage = () => waiting.shift()?.();

/** Lets all pending promises continue. */
export const breathe = (): Promise<void> =>
  new Promise((done) => {
    waiting.push(done);
    channel.port2.postMessage(0);
  });

/** Waits in real time, for what arrives from outside. */
export const rest = (ms: number): Promise<void> => new Promise((done) => real.later(done, ms));
