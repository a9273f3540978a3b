import type { Player } from '../player.ts';
import { give } from '../purse.ts';
import { ROOMS, moneyOf, type Room } from '../rooms.ts';

/** As long as no shop sells beans, nobody is left without. */
const SHOP_IS_OPEN = false;
/** How often the least money of the first level a player gets back. */
const HELP = 5;

export const leastFor = (room: Room): number =>
  Math.min(...ROOMS.filter((other) => moneyOf(other) === moneyOf(room)).map((other) => other.min));

/** Fills the purse of a player who cannot enter any room. */
export function helpBack(player: Player, room: Room): void {
  const money = moneyOf(room);
  const least = leastFor(room);
  const has = player.data('purse')[money];
  if (!SHOP_IS_OPEN && has < least) give(player, { [money]: least * HELP - has });
}
