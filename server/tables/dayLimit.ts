// What a player may win and lose in a day, all together. Only a few of the richest ever get there.

import { ofToday } from '../daily/ofToday.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';

declare global {
  interface AccountSections {
    /** Beans that have changed hands on that day. */
    turnover: { day: number; beans: number };
  }
}

const MOST = 1_000_000_000_000;

const today = (player: Player): AccountSections['turnover'] => ofToday(player, 'turnover', { beans: 0 });

export const isOverDayLimit = (player: Player): boolean => today(player).beans >= MOST;

export const dayLimit: Module = (server) => {
  server.keep('turnover', () => ({ day: 0, beans: 0 }));
  server.happened.on('played', (player, { change }) => void (today(player).beans += Math.abs(change)));
};
