import { award } from '../goods.ts';
import type { Player } from '../player.ts';
import { give } from '../purse.ts';
import { Prize, prizesFor, type TitlePrize } from './titles.ts';

/** The items behind a title's prizes, but for the beans. */
const CARDS: Readonly<Record<number, number>> = { [Prize.look]: 53, [Prize.counter]: 51, [Prize.superDouble]: 52 };

/** Hands out what the titles above `best` up to `level` bring. `code`: how the client hears of the beans. */
export function givePrizes(player: Player, best: number, level: number, code = 0): TitlePrize[] {
  const counts = new Map<number, number>();
  for (let reached = best + 1; reached <= level; reached++) {
    for (const { type, count } of prizesFor(reached)) counts.set(type, (counts.get(type) ?? 0) + count);
  }
  const prizes = [...counts].map(([type, count]) => ({ type, count }));
  give(player, { beans: counts.get(Prize.beans) ?? 0 }, { code });
  award(
    player,
    prizes.flatMap(({ type, count: num }) => (CARDS[type] ? { id: CARDS[type], num } : [])),
  );
  return prizes;
}
