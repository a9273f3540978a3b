// The random test of the card rules for a minute, or for as many as MINUTES says. SEED repeats a run.
import { findFault } from './rules/positions.ts';

const BATCH = 500;
const seed = Number(process.env.SEED ?? Math.trunc(Math.random() * 2 ** 32));
const end = performance.now() + Number(process.env.MINUTES ?? 1) * 60_000;

let batch = 0;
let fault: string | undefined;
while (!fault && performance.now() < end) fault = findFault(seed + batch++, BATCH);
if (fault) {
  console.error(`card rules: seed ${seed + batch - 1}: ${fault}`);
  process.exitCode = 1;
} else console.log(`card rules: seed ${seed}: no fault in ${batch * BATCH} positions`);
