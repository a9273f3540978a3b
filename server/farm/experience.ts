// The farmer's experience and level.

import type { Item } from '#protocol/webApi.ts';
import { award, onWire, summed } from '../goods.ts';
import { BEANS, EXPERIENCE, PAPER_MONEY } from '../items.ts';
import type { Player } from '../player.ts';
import { Deed, done } from './deeds.ts';
import { LEVELS } from './tables.ts';

export const levelAt = (exp: number): number =>
  Math.min(1 + LEVELS.filter(({ totalExp }) => totalExp <= exp).length, LEVELS.length);
/** Experience stops at the end of the last level. */
const MOST = LEVELS.at(-1)!.totalExp;
export const levelOf = (player: Player): number => levelAt(player.data('farm').exp);

const BOOK = 14_001;
/** The gift for reaching a level. */
const giftOf = (level: number): Item[] => [
  { id: PAPER_MONEY, num: 50 + 10 * level },
  { id: BEANS, num: 20_000 * level },
  { id: BOOK, num: 1 + Math.floor(level / 5) },
];

const giftsSince = (player: Player, preLevel: number): Item[] =>
  summed(LEVELS.slice(preLevel, levelOf(player)).flatMap(({ level }) => giftOf(level)));

export function gainExperience(player: Player, amount: number): void {
  if (amount <= 0) return;
  const farm = player.data('farm');
  const preLevel = levelOf(player);
  farm.exp = Math.min(farm.exp + amount, MOST);
  const level = levelOf(player);
  award(player, giftsSince(player, preLevel));
  tellLevel(player, preLevel);
  if (level > preLevel) done(player, Deed.Level, 0, level - preLevel);
}

/** Sends the level, with what all levels since `preLevel` have unlocked and granted. */
export function tellLevel(player: Player, preLevel: number): void {
  const level = levelOf(player);
  const reached = LEVELS.slice(preLevel, level);
  player.push('manage_hall_cmd', 'S2C_MANOR_UPLV', {
    level,
    exper: player.data('farm').exp,
    preLevel,
    unlockBuind: reached.flatMap(({ unlockBuilding }) => unlockBuilding),
    unlockSeed: reached.flatMap(({ unlockitem }) => unlockitem),
    rInfo: onWire(giftsSince(player, preLevel)),
  });
}

/** Grants rewards from a config table; experience among them raises the level. */
export function giveReward(player: Player, goods: readonly Item[]): void {
  const isExperience = ({ id }: Item): boolean => id === EXPERIENCE;
  award(
    player,
    goods.filter((good) => !isExperience(good)),
  );
  gainExperience(player, goods.find(isExperience)?.num ?? 0);
}
