import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import type { Bag } from './DailyGiveAwayDialog.ts';
import type { TableRow } from './DailyGiveAwayRewardRulesDialog.ts';

const GAP = '{ZWF}';

/** Fills placeholders in the rules with the bag's number of steps and its beans. */
export function fillRules(lines: readonly string[], { total, base }: Bag): string[] {
  const values = [String(total), calcValueZh(base)];
  return lines.map((line) => (line.includes(GAP) ? line.replace(GAP, values.shift() ?? '') : line));
}

export function oddsOf({ lotteryList }: Bag): TableRow[] {
  const sum = lotteryList.reduce((all, { rate }) => all + rate, 0);
  const rows = lotteryList.map(({ multiplier, rate }) => ({
    rewardName: `${multiplier}倍游戏豆`,
    rate: `${Math.floor((100 * rate) / sum)}%`,
  }));
  return [{ rewardName: '奖励', rate: '概率' }, ...rows];
}
