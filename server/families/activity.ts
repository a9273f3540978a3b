import type { Module } from '../server.ts';

const activity: Module = (server) => {
  server.greet('activity', 'S2C_ALL_ATY_INFO', () => ({}));
};
export default activity;
