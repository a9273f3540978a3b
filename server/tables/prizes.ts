import { Deed, done } from '../farm/deeds.ts';
import { award } from '../goods.ts';
import type { Player } from '../player.ts';
import { give } from '../purse.ts';
import { Prize, prizesFor, type Standing, titleName, type TitlePrize } from './titles.ts';

/** Prize of a title → its item. Beans are money and not listed. */
const CARDS: Readonly<Record<number, number>> = { [Prize.look]: 53, [Prize.counter]: 51, [Prize.superDouble]: 52 };

/** Grants the prizes of the titles above `best` up to `level`. `code`: how the client shows the beans. */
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

/** Holds the beans back from the money bar until the title's dialog has shown them. */
const HELD_BACK = 13;

/** A new title and its prizes, which are empty if it was reached before. */
export interface NewTitle {
  level: number;
  preLevel: number;
  prizes: TitlePrize[];
}

/** Sets the player's title. A title that is reached for the first time brings its prizes at once. */
export function reachTitle(player: Player, to: Standing): NewTitle {
  const title = player.data('title');
  const { level: preLevel, best } = title;
  Object.assign(title, to);
  const season = player.data('season');
  season.peak = Math.max(season.peak, to.level);
  const prizes = to.level > best ? givePrizes(player, best, to.level, HELD_BACK) : [];
  if (to.level > best) {
    title.best = to.level;
    done(player, Deed.CardTitle, 0, to.level - best);
  }
  Object.assign(player.data('offer'), { prize: prizes.length > 0 ? to.level : 0, best });
  return { level: to.level, preLevel, prizes };
}

export function tellPrizes(player: Player, { level, preLevel, prizes }: NewTitle): void {
  // There are no new prizes, or the player has claimed them a second time, and so has read their dialog.
  if (player.data('offer').prize === 0) return;
  player.push('common', 'S2C_TITLE_REWARD', { level, preLevel, name: titleName(level), rInfo: prizes });
}
