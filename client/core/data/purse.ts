// The player's money. `updateNewRich` of the user is what the server last said. `userAssetsUi` is what the money bars
// show: it follows at once, or when the coins have landed. Whoever shows money or waits for it reads it in an `echo`.

import { WarehouseID } from '#protocol/items.ts';
import type { Message } from '#protocol/messages.ts';
import { Scene } from '#protocol/numbers.ts';
import { farm } from './farm.ts';
import { game } from './GameData.ts';
import { user } from './WxUserData.ts';

type Kind = keyof typeof user.updateNewRich;

/** After changes of these codes the money bars follow at once. */
const SHOWN_AT_ONCE: readonly number[] = [11, 12, 14];
/** Beans for a new title stay out of the purse until its dialog shows them. */
export const HELD_FOR_TITLE = 13;

/** By the server's number. */
const KINDS: Readonly<Record<number, Kind>> = { 0: 'coin', 1: 'fuquan', 2: 'redpacket', 3: 'diamond', 6: 'bloodCoin' };
const ITEMS: { readonly [K in Kind]?: WarehouseID } = { coin: WarehouseID.Bean, diamond: WarehouseID.Diamond };
/** By the item that flies into it. */
const BARS: Readonly<Record<number, Kind>> = {
  [WarehouseID.Bean]: 'coin',
  [WarehouseID.FuQuan]: 'fuquan',
  [WarehouseID.Diamond]: 'diamond',
};
/** When coins have landed of which the server had not told yet, on the clock of `performance`. */
const early = new Map<Kind, number>();
/** Milliseconds in which it tells of them on a bad line. */
const LATE = 10_000;
/** No coins fly for these. */
const SHOWN_AS_IT_COMES: readonly Kind[] = ['redpacket', 'bloodCoin'];

interface Amount {
  owned: () => number;
  /** In a money bar. The farm's own bars follow its store. */
  shown?: (inFarm: boolean) => number;
}
const store = () => farm.player?.warehouse;

/** By item. */
const AMOUNTS: Readonly<Record<number, Amount>> = {
  [WarehouseID.Bean]: {
    owned: () => user.updateNewRich.coin,
    shown: (inFarm) => (inFarm ? (store()?.beanNum ?? 0) : user.userAssetsUi.coin),
  },
  [WarehouseID.Diamond]: {
    owned: () => user.updateNewRich.diamond,
    shown: (inFarm) => (inFarm ? (store()?.diamondNum ?? 0) : user.userAssetsUi.diamond),
  },
  [WarehouseID.FuQuan]: { owned: () => user.updateNewRich.fuquan, shown: () => user.userAssetsUi.fuquan },
  [WarehouseID.BloodCoin]: { owned: () => user.updateNewRich.bloodCoin, shown: () => user.updateNewRich.bloodCoin },
  [WarehouseID.Money]: { owned: () => store()?.money ?? 0, shown: () => store()?.moneyNum ?? 0 },
  [WarehouseID.Gold]: { owned: () => store()?.Gold ?? 0, shown: () => store()?.goldNum ?? 0 },
  [WarehouseID.ManorExp]: { owned: () => store()?.Exp ?? 0 },
};

/** What the player has of a currency. */
export const ownedAmount = (id: number): number => AMOUNTS[id]?.owned() ?? 0;

/** Whether he has as much, even when some of it still flies into his money bar. */
export const canPay = (price: number, currency: number = WarehouseID.Diamond): boolean =>
  ownedAmount(currency) >= price;

/** What the money bars say that he has; null for what no bar counts. */
export const shownAmount = (id: number, inFarm = game.SCENE === Scene.Farm): number | null =>
  AMOUNTS[id]?.shown?.(inFarm) ?? null;

/** The news may be of another player at the table. */
export function takeMoney({ uid, type, code, money }: Message<'common', 'S2C_UPDATE_MONEY'>): void {
  const kind = KINDS[type];
  const isHeld = kind === 'coin' && code === HELD_FOR_TITLE;
  if (uid === user.uid && kind && !isHeld) {
    user.updateNewRich[kind] = money;
    if (SHOWN_AS_IT_COMES.includes(kind)) user.userAssetsUi[kind] = money;
    tellFarm(kind, money);
    // Its coins have landed already.
    if (performance.now() < (early.get(kind) ?? Number.NEGATIVE_INFINITY) + LATE) showPurse();
    early.delete(kind);
  }
  if (SHOWN_AT_ONCE.includes(code)) forceUpdateMoney();
}

/** The answer to a question after the money. */
export function initiaciveUpdateMoney({ coin, fujuan, diamonds }: Message<'common', 'S2C_GET_MONEY'>): void {
  const totals = { coin, fuquan: fujuan, diamond: diamonds };
  Object.assign(user.userAssetsUi, totals);
  takeTotals(totals);
}

/** What the server says that there is. It shows at once. */
export function takeTotals(totals: { readonly [K in Kind]?: number }): void {
  Object.assign(user.updateNewRich, totals);
  showPurse();
}

/** Also in the farm's bars, which wait for coins that land: none fly here. */
function showPurse(): void {
  forceUpdateMoney();
  store()?.refreshArrayBean([WarehouseID.Bean, WarehouseID.Diamond]);
}

/** What the bars show follows the purse. During a row of lottery draws they wait. */
export function forceUpdateMoney(): void {
  if (user.multipleLotteryDrawState) return;
  for (const kind of ['coin', 'fuquan', 'diamond'] as const) show(kind);
}

/** The same for one currency: beans 50, coupons 2, diamonds 5; or it shows the given amount. */
export function forceUpdateMoneyByType(id: number, amount?: number): void {
  const kind = BARS[id];
  if (!kind) return;
  if (user.userAssetsUi[kind] === user.updateNewRich[kind]) early.set(kind, performance.now());
  show(kind, amount);
}

/** A coin that lands may show less than there is by now. The farm's store counts what there is. */
function show(kind: Kind, amount = user.updateNewRich[kind]): void {
  user.userAssetsUi[kind] = amount;
  tellFarm(kind, user.updateNewRich[kind]);
}

/** The farm's store counts beans and diamonds, too. */
function tellFarm(kind: Kind, cnt: number): void {
  const id = ITEMS[kind];
  if (id) store()?.refreshWares([{ id, cnt }]);
}
