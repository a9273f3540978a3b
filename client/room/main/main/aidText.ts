import type { BankRuptInfo } from '#client/core/data/table/RewardInfo.ts';
import { calcCoinUnit } from '#client/src/common/mod/functions/amounts.ts';

const plain = (text: string): string => `<color=#ffffff>${text}</color>`;
const strong = (text: string | number): string => `<color=#ffd24d>${text}</color>`;

/** Tells how much a bankrupt player was given, and how often that happens in a day. */
export const aidText = ({ used, left, coin }: BankRuptInfo): string =>
  [
    plain('您的豆子不足，系统第'),
    strong(used),
    plain('次赠送您'),
    strong(`${calcCoinUnit(coin)}豆子`),
    plain('，每天'),
    strong(`${used + left}次`),
  ].join('');
