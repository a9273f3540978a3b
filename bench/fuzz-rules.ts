// Tests the card rules on random positions for MINUTES, one by default. SEED repeats a run.

import { findFault } from './rules/positions.ts';

const BATCH = 500;
const seed = Number(process.env.SEED ?? Math.trunc(Math.random() * 2 ** 32));
const end = performance.now() + Number(process.env.MINUTES ?? 1) * 60_000;

let hands = 0;
for (let batch = seed; performance.now() < end; batch++) {
  const fault = findFault(batch, BATCH);
  if (fault) throw new Error(`card rules: seed ${batch}: ${fault}`);
  hands += BATCH;
}
console.log(`card rules: seed ${seed}: no fault in ${hands} hands`);
