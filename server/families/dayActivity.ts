import type { Module } from '../server.ts';

const BEAN_JARS = 3;

const dayActivity: Module = (server) => {
  server.greet('dayActivity', 'S2C_ACT_SWITCH_MSG', () => ({ ids: [BEAN_JARS] }));
};
export default dayActivity;
