import { playLog } from './playLog.ts';
import type { Module } from '../server.ts';
import { aid } from './aid.ts';
import { career } from './career.ts';
import { feats } from './feats.ts';
import { matching, matchmakers } from './matching.ts';
import { offers } from './offers.ts';
import { giveBack, running } from './running.ts';

const tables: Module = (server) => {
  aid(server);
  career(server);
  feats(server);
  matching(server);
  offers(server);
  playLog(server);
  running(server);
  // Whoever still has a hand to come back to sits at a table again by now.
  server.onEnter((player) => {
    if (!matchmakers.get(server)!.isPlaying(player)) giveBack(player);
  });
};
export default tables;
