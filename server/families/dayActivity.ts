import type { Module } from '../server.ts';

const dayActivity: Module = (server) => {
  server.greet('dayActivity', 'S2C_ACT_SWITCH_MSG', () => ({}));
};
export default dayActivity;
