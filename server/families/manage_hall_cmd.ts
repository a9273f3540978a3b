import type { Module } from '../server.ts';

const farmHall: Module = (server) => {
  server.greet('manage_hall_cmd', 'S2C_MODULE_INFO', () => ({}));
};
export default farmHall;
