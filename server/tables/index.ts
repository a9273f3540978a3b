/*
 * Runs each table module's setup on the given server, then adds an entry handler that needs the
 * matchmaker `matching` has stored for it.
 */
import type { Module } from '../server.ts';
import { aid } from './aid.ts';
import { career } from './career.ts';
import { dayLimit } from './dayLimit.ts';
import { feats } from './feats.ts';
import { matching } from './matching.ts';
import { matchmakers } from './matchmakers.ts';
import { missed } from './missed.ts';
import { offers } from './offers.ts';
import { playLog } from './playLog.ts';
import { propChanges } from './propChanges.ts';
import { giveBack, running } from './running.ts';

const tables: Module = (server) => {
  aid(server);
  career(server);
  dayLimit(server);
  feats(server);
  matching(server);
  missed(server);
  offers(server);
  playLog(server);
  propChanges(server);
  running(server);
  server.onEnter((player) => {
    // Without a table the phase is undefined, which also differs from 'hand', so only a player
    // whose table is in mid-hand is skipped.
    if (matchmakers.get(server)!.tableOf(player)?.state.phase !== 'hand') giveBack(player);
  });
};
export default tables;
