import { say } from '../messages.ts';
import type { Module } from '../server.ts';

/** What the warehouse of a new farm holds. */
const FIRST_CAPACITY = 50;

const manage: Module = (server) => {
  server.on('manage', {
    C2S_KNCK_INFO: () =>
      say('manage', 'S2C_KNCK_INFO', { kinfo: { level: 1, loads: [0, FIRST_CAPACITY, FIRST_CAPACITY] } }),
  });
};
export default manage;
