import { warehouseLoads } from '../goods.ts';
import { say } from '../messages.ts';
import type { Module } from '../server.ts';

export const warehouse: Module = (server) => {
  server.on('manage', {
    C2S_KNCK_INFO: (player) =>
      say('manage', 'S2C_KNCK_INFO', { kinfo: { level: player.data('store').level, loads: warehouseLoads(player) } }),
  });
};
