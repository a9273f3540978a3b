import { award } from '../goods.ts';
import type { Player } from '../player.ts';
import { give } from '../purse.ts';
import { Prize, prizesFor, type TitlePrize } from './titles.ts';

/** The items behind a title's prizes, but for the beans. */
const CARDS: Readonly<Record<number, number>> = { [Prize.look]: 53, [Prize.counter]: 51, [Prize.superDouble]: 52 };

/** Hands out what a title brings. `code`: how the client hears of the beans. */
export function givePrizes(player: Player, level: number, code = 0): TitlePrize[] {
  const [beans, ...cards] = prizesFor(level);
  give(player, { beans: beans.count }, { code });
  award(
    player,
    cards.map(({ type, count }) => ({ id: CARDS[type]!, num: count })),
  );
  return [beans, ...cards];
}
