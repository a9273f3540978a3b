import type { GameServer } from '../server.ts';
import type { Matchmaker } from './matching.ts';

/** Who finds a table for the players of each server, and knows where they sit. */
export const matchmakers = new WeakMap<GameServer, Matchmaker>();
