// Plays whole hands of every card game at random: HANDS of each, 10,000 by default.

import { PATTERNS, findFault } from '../server/tables/simulate.ts';

const hands = Number(process.env.HANDS ?? 10_000);

for (const pattern of PATTERNS) {
  const from = performance.now();
  for (let seed = 0; seed < hands; seed++) {
    const fault = findFault(pattern, `fuzz ${seed}`);
    if (fault) throw new Error(fault);
  }
  const seconds = ((performance.now() - from) / 1000).toFixed(0);
  console.log(`game ${pattern}: no fault in ${hands} hands, ${seconds} s`);
}
