// Lifetime statistics of a player at the tables.

import { Deed, done } from '../farm/deeds.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import type { Hand, Seat } from './hand.ts';
import { isBomb } from './worth.ts';

declare global {
  interface AccountSections {
    feats: {
      wins: number;
      bestStreak: number;
      springs: number;
      doubles: number;
      bombs: number;
      landlord: number;
    };
  }
}

/** `streak`: the win streak, including this hand. */
export function countFeats(player: Player, { state, moves }: Hand, seat: Seat, wins: boolean, streak: number): void {
  const feats = player.data('feats');
  feats.bestStreak = Math.max(feats.bestStreak, streak);
  feats.bombs += moves.filter(
    (move) => move.seat === seat && move.act.kind === 'play' && isBomb(move.act.tzz ?? 0),
  ).length;
  if (state.doubling[seat]! > 0) feats.doubles++;
  if (state.landlord === seat) feats.landlord++;
  if (!wins) return;
  feats.wins++;
  if (state.factors.spring <= 1) return;
  feats.springs++;
  done(player, Deed.Spring);
}

export const feats: Module = (server) =>
  server.keep('feats', () => ({ wins: 0, bestStreak: 0, springs: 0, doubles: 0, bombs: 0, landlord: 0 }));
