// A lifetime count of all deeds, for tasks that start later but include what was done before.

import { DIAMONDS, GOLD_BARS, PAPER_MONEY } from '../items.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { Deed, done } from './deeds.ts';
import { levelOf } from './experience.ts';
import { builtOn, peopleOf } from './land.ts';

declare global {
  interface AccountSections {
    /** Counts by deed, and by deed and thing; see `keyOf`. */
    ledger: Record<string, number>;
  }
}

type Measure = (player: Player, thing: number) => number;

/** Deeds that are measured by the current state, not by counting. */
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

/** Counted at the lobby's tables since the player's first game. */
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

/** Must join before all modules that read the counts when they hear of a deed. */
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
