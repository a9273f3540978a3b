// The three trained networks: for the landlord, the peasant after the landlord, and the one before. Each weight is stored as
// a byte, more precisely near 0.

import { Judge } from './judge.ts';
import kept from './judges.json' with { type: 'json' };

const MOST = 4;
const STEPS = 127;

export const pack = (weights: Float64Array): string =>
  Buffer.from(
    Int8Array.from(weights, (weight) =>
      Math.round(Math.sign(weight) * STEPS * Math.sqrt(Math.min(1, Math.abs(weight) / MOST))),
    ).buffer,
  ).toString('base64');

const unpack = (text: string): Float64Array =>
  Float64Array.from(new Int8Array(Buffer.from(text, 'base64')), (step) => (MOST * step * Math.abs(step)) / STEPS ** 2);

export const judges: readonly Judge[] = kept.map((text) => new Judge(unpack(text)));
