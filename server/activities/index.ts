import type { Module } from '../server.ts';
import { ladderDots, openLadders } from './ladders.ts';
import { openNewYear } from './newYear.ts';
import { openScore, scoreDots } from './score.ts';
import { openSkyWild } from './skyWild.ts';

/** Registers the activities of the activity centre. */
const activities: Module = (server) => {
  server.keep('taskBooks', () => ({}));
  for (const open of [openLadders, openNewYear, openScore, openSkyWild]) open(server);
  server.greet('dayActivity', 'S2C_ACTIV_ALL_REDDOT_TIP', (player) => ({
    tTipID: [...ladderDots(player), ...scoreDots(player)],
  }));
};
export default activities;
