// Measures effects and events against a plain loop that makes the same calls. They take turns, so that other load on the
// machine affects both.

import { EventHub } from '#client/framework/event/event-hub.ts';
import { echo, react, val } from '#client/framework/reactive/react-index.ts';

const COUNT = 1000;
const ROUNDS = 100;
const WARM_UP_ROUNDS = 20;
/** Runs per round, as browsers measure time only in tenths of a millisecond. */
const RUNS = 100;

let sum = 0;
const listeners = Array.from({ length: COUNT }, (_, i) => (amount: number) => void (sum += amount + i));

/** The median time of each contestant, in milliseconds. */
function race(contestants: readonly ((round: number) => void)[]): number[] {
  const times = contestants.map((): number[] => []);
  for (let round = 0; round < WARM_UP_ROUNDS + ROUNDS; round++) {
    contestants.forEach((run, i) => {
      const began = performance.now();
      for (let k = 0; k < RUNS; k++) run(round * RUNS + k);
      if (round >= WARM_UP_ROUNDS) times[i]!.push(performance.now() - began);
    });
  }
  return times.map((each) => each.sort((a, b) => a - b)[ROUNDS / 2]! / RUNS);
}

const coins = val(0);
const purse = react({ coins: 0 });
for (const listener of listeners) {
  echo(() => listener(coins.value));
  echo(() => listener(purse.coins));
}
const hub = new EventHub<{ COINS: [amount: number] }>();
for (const listener of listeners) hub.on('COINS', listener);

const plain = { value: 0 };
const [loop, written, deep, emitted] = race([
  (n) => {
    plain.value = n;
    for (const listener of listeners) listener(plain.value);
  },
  (n) => (coins.value = n),
  (n) => (purse.coins = n),
  (n) => hub.emit('COINS', n),
]) as [number, number, number, number];

const figures = {
  'plain loop over 1000 calls, µs': loop * 1000,
  'write read by 1000 effects, times the loop': written / loop,
  'write to a member read by 1000 effects, times the loop': deep / loop,
  'event to 1000 listeners, times the loop': emitted / loop,
};
(window as unknown as { figures: typeof figures }).figures = figures;
