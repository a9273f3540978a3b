// What players have done in all the time, for those who count from then on, or from a certain day.

import { DIAMONDS, GOLD_BARS, PAPER_MONEY } from '../items.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { Deed, done } from './deeds.ts';
import { levelOf } from './experience.ts';
import { builtOn, peopleOf } from './land.ts';

declare global {
  interface AccountSections {
    /** How often, by deed, and by deed and thing: see `keyOf`. */
    ledger: Record<string, number>;
  }
}

type Measure = (player: Player, thing: number) => number;

/** What is so now, however it came about. */
const STANDING: Partial<Record<number, Measure>> = {
  [Deed.Level]: (player) => levelOf(player),
  [Deed.People]: (player) => peopleOf(player).nowPopulation,
  [Deed.Build](player, thing) {
    const built = [...builtOn(player).map(({ id }) => id), ...Object.values(player.data('land').roads)];
    return built.filter((id) => id === thing).length;
  },
  [Deed.Land]: (player) => player.data('land').plots.length,
  [Deed.Enter]: (player) => (player.data('farm').name === '' ? 0 : 1),
  [Deed.CardTitle]: (player) => player.data('title').best,
};

/** The tables of the lobby have counted these from the first game on. */
const AT_TABLES: Partial<Record<number, Measure>> = {
  [Deed.Play]: (player) => player.data('career').games,
  [Deed.Win]: (player) => player.data('feats').wins,
  [Deed.Spring]: (player) => player.data('feats').springs,
};

export const keyOf = (deed: number, thing = 0): string => (thing === 0 ? String(deed) : `${deed}:${thing}`);

export const standing = (player: Player, deed: number, thing = 0): number | undefined =>
  STANDING[deed]?.(player, thing);

export const total = (player: Player, deed: number, thing = 0): number =>
  standing(player, deed, thing) ??
  Math.max(AT_TABLES[deed]?.(player, thing) ?? 0, player.data('ledger')[keyOf(deed, thing)] ?? 0);

/** Joins before all who read it when they hear of a deed. */
export const ledger: Module = (server) => {
  server.keep('ledger', () => ({}));

  server.happened.on('deed', (player, { deed, thing, count }) => {
    if (count === 0) return;
    const counts = player.data('ledger');
    for (const key of new Set([keyOf(deed), keyOf(deed, thing)])) counts[key] = (counts[key] ?? 0) + count;
  });
  server.happened.on('paid', (player) => done(player, Deed.Recharge));
  server.happened.on('spent', (player, diamonds) => done(player, Deed.Spend, DIAMONDS, diamonds));
  server.happened.on('moved', (player, { id, by }) => {
    if (id === PAPER_MONEY && by > 0) done(player, Deed.Earn, 0, by);
    if (id === GOLD_BARS && by < 0) done(player, Deed.Spend, id, -by);
  });
};
