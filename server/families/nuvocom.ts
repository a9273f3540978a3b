import type { Module } from '../server.ts';

const nuvocom: Module = (server) => {
  server.greet('nuvocom', 'S2C_ROOM_ID', () => ({}));
};
export default nuvocom;
