import { warehouseLoads } from '../goods.ts';
import { say } from '../messages.ts';
import type { Module } from '../server.ts';

const manage: Module = (server) => {
  server.on('manage', {
    C2S_KNCK_INFO: () => say('manage', 'S2C_KNCK_INFO', { kinfo: { level: 1, loads: warehouseLoads() } }),
  });
};
export default manage;
