import type { Module } from '../server.ts';

const farmHall: Module = (server) => {
  server.greet('manage_hall_cmd', 'S2C_MODULE_INFO', () => ({}));
  server.greet('manage_hall_cmd', 'S2C_REDDOT_INFO', (player) => ({
    tipsIds: [...server.redPoints].filter(([, isLit]) => isLit(player)).map(([id]) => id),
  }));
};
export default farmHall;
