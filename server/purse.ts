// The player's money. All changes go through `give` and `take`, which keep amounts whole and never negative, and send the
// client the new total.

import type { Player } from './player.ts';
import type { Module } from './server.ts';

export interface Purse {
  beans: number;
  coupons: number;
  redPackets: number;
  diamonds: number;
  bloodCoins: number;
}
export type Money = keyof Purse;
export type Amounts = Partial<Purse>;

declare global {
  interface AccountSections {
    purse: Purse;
  }
}

export const ON_THE_WIRE: Record<Money, number> = { beans: 0, coupons: 1, redPackets: 2, diamonds: 3, bloodCoins: 6 };

interface Telling {
  /** 11, 12, 14: the money bars change at once; 13: beans of a title reward, which a dialog shows. */
  code?: number;
}

export function give(player: Player, amounts: Amounts, telling: Telling = {}): void {
  for (const [money, amount] of checked(amounts)) change(player, money, amount, telling);
}

/** Takes all of the amounts or, if one is short, nothing. */
export function take(player: Player, amounts: Amounts, telling: Telling = {}): boolean {
  const purse = player.data('purse');
  const parts = checked(amounts);
  if (parts.some(([money, amount]) => purse[money] < amount)) return false;
  for (const [money, amount] of parts) change(player, money, -amount, telling);
  return true;
}

function checked(amounts: Amounts): [Money, number][] {
  const parts = Object.entries(amounts) as [Money, number][];
  for (const [money, amount] of parts) {
    if (!Number.isSafeInteger(amount) || amount < 0) throw new Error(`${amount} is no amount of ${money}`);
  }
  return parts.filter(([, amount]) => amount > 0);
}

/** Sends the total and the last change. */
export function tellMoney(player: Player, money: Money, chMoneyNew = 0, code = 0): void {
  const { uid } = player;
  const type = ON_THE_WIRE[money];
  player.push('common', 'S2C_UPDATE_MONEY', { uid, type, money: player.data('purse')[money], chMoneyNew, code });
}

function change(player: Player, money: Money, by: number, { code = 0 }: Telling): void {
  const purse = player.data('purse');
  const before = purse[money];
  purse[money] = Math.min(before + by, Number.MAX_SAFE_INTEGER);
  if (money === 'diamonds' && by < 0) player.server.happened.tell('spent', player, -by);
  player.server.happened.tell('money', player, { money, before, after: purse[money] });
  tellMoney(player, money, purse[money] - before, code);
}

export const purse: Module = (server) => {
  server.keep('safeBox', () => ({ beans: 0, store: 0, keeps: 0 }));
  server.keep('purse', () => ({ beans: 50_000, coupons: 0, redPackets: 0, diamonds: 100, bloodCoins: 10_000 }));
};
