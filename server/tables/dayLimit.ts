// The daily limit for all beans won and lost. Only a few of the richest players ever reach it.

import { ofToday } from '../daily/ofToday.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';

declare global {
  interface AccountSections {
    /** Beans won and lost on this day. */
    turnover: { day: number; beans: number };
  }
}

const MAX_BEANS_PER_DAY = 1_000_000_000_000;

const today = (player: Player): AccountSections['turnover'] => ofToday(player, 'turnover', { beans: 0 });

export const isOverDayLimit = (player: Player): boolean => today(player).beans >= MAX_BEANS_PER_DAY;

export const dayLimit: Module = (server) => {
  server.keep('turnover', () => ({ day: 0, beans: 0 }));
  server.happened.on('played', (player, { change }) => void (today(player).beans += Math.abs(change)));
};
