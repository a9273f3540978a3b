import type { Module } from '../server.ts';

const dayActivity: Module = (server) => {
  server.greet('dayActivity', 'S2C_ACT_SWITCH_MSG', () => ({}));
  server.greet('dayActivity', 'S2C_TDLZ_ACT_INFO', () => ({}));
  server.greet('dayActivity', 'S2C_ACTIV_ALL_REDDOT_TIP', () => ({}));
};
export default dayActivity;
