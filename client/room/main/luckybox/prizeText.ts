import type { RewardOffer } from '#client/core/data/table/LuckBoxInfo.ts';
import { calcCoinUnit } from '#client/src/common/mod/functions/amounts.ts';

/** Texts by kind of prize. */
const TEXTS: Readonly<Record<number, (amount: string) => string>> = {
  1: (amount) => `随机 ${amount} 游戏豆`,
  2: (amount) => `记牌器道具 ${amount}`,
  3: (amount) => `翻倍道具 ${amount}`,
  4: (amount) => `免输道具 ${amount}`,
  5: (amount) => `超级加倍道具 ${amount}`,
  6: (amount) => `优先看底牌道具 ${amount}`,
};

/** Describes a prize and its range of amounts. */
export function prizeText({ type, minReward, maxReward }: RewardOffer): string {
  const [least, most] = [minReward, maxReward].map((amount) => calcCoinUnit(amount));
  return TEXTS[type]?.(minReward === maxReward ? `x${most}` : `${least} ~ ${most}`) ?? '';
}
