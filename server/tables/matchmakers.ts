import type { GameServer } from '../server.ts';
import type { Matchmaker } from './matching.ts';

/** The matchmaker of each server. */
export const matchmakers = new WeakMap<GameServer, Matchmaker>();
