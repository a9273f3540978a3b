// Registers the offers beside the shop.

import type { Module } from '../server.ts';
import { investment } from './investment.ts';
import { packs } from './packs.ts';
import { specialProps } from './specialProps.ts';
import { streak } from './streak.ts';

const offers: Module = (server) => {
  for (const join of [packs, investment, specialProps, streak]) join(server);
};
export default offers;
