import type { Module } from '../server.ts';
import { checkIn } from './checkIn.ts';

const daily: Module = (server) => {
  checkIn(server);
};
export default daily;
