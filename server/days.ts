// Midnight for players who are online. Players who are away get the new day at their next login.

import { dayOf, startOfDay } from './clock.ts';
import type { Player } from './player.ts';
import type { Module } from './server.ts';

/** Messages of the login that change with the day, sent again at midnight. */
const NEWS = [
  'common S2C_DEFER_INFO',
  'common S2C_END_COMMON_INFO',
  'common S2C_EMAIL_NOTICE',
  'manage_hall_cmd S2C_REDDOT_INFO',
  'dayActivity S2C_ACTIV_ALL_REDDOT_TIP',
  'dayActivity S2C_ACT_SWITCH_MSG',
  'dayActivity S2C_TDLZ_ACT_INFO',
];
/** The machine may sleep over midnight or have its date corrected, so the date is checked every ten minutes. */
const CHECK_EVERY_MS = 10 * 60_000;

export const days: Module = (server) => {
  const watches = new Map<number, () => void>();

  function watch(player: Player): void {
    watches.get(player.uid)?.();
    const day = dayOf(server.clock.now());
    const left = startOfDay(day + 1) - server.clock.now();
    const cancel = server.after(Math.min(left, CHECK_EVERY_MS), () => {
      watch(player);
      if (dayOf(server.clock.now()) === day) return;
      server.tellGreetings(player, NEWS);
      server.happened.tell('newDay', player, dayOf(server.clock.now()));
    });
    watches.set(player.uid, cancel);
  }

  server.onEnter(watch);
  server.onLeave(({ uid }) => {
    watches.get(uid)?.();
    watches.delete(uid);
  });
};
