import { playLog } from './playLog.ts';
import type { Module } from '../server.ts';
import { aid } from './aid.ts';
import { career } from './career.ts';
import { feats } from './feats.ts';
import { matching } from './matching.ts';
import { offers } from './offers.ts';

const tables: Module = (server) => {
  aid(server);
  career(server);
  feats(server);
  matching(server);
  offers(server);
  playLog(server);
};
export default tables;
