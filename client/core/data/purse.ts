// The player's money. `user.updateNewRich` holds the amounts that the server last reported. `user.userAssetsUi` holds the
// amounts in the money bars, which are updated at once or when the flying coins have landed. Code that shows money or waits
// for it should read it in an `echo`.

import { WarehouseID } from '#protocol/items.ts';
import type { Message } from '#protocol/messages.ts';
import { Scene } from '#protocol/numbers.ts';
import { farm } from './farm.ts';
import { game } from './GameData.ts';
import { user } from './WxUserData.ts';

type Kind = keyof typeof user.updateNewRich;

/** Change codes after which the money bars are updated at once. */
const SHOWN_AT_ONCE: readonly number[] = [11, 12, 14];
/** Change code of the beans for a new title. They aren't added until the title dialog shows them. */
export const HELD_FOR_TITLE = 13;

/** Currency by its number in messages. */
const KINDS: Readonly<Record<number, Kind>> = { 0: 'coin', 1: 'fuquan', 2: 'redpacket', 3: 'diamond', 6: 'bloodCoin' };
const ITEMS: { readonly [K in Kind]?: WarehouseID } = { coin: WarehouseID.Bean, diamond: WarehouseID.Diamond };
/** Money bar by the item that flies into it. */
const BARS: Readonly<Record<number, Kind>> = {
  [WarehouseID.Bean]: 'coin',
  [WarehouseID.FuQuan]: 'fuquan',
  [WarehouseID.Diamond]: 'diamond',
};
/** When coins landed before the server had reported the new amount, by currency (time of `performance.now`). */
const early = new Map<Kind, number>();
/** How long the server's report may take on a slow connection. */
const REPORT_DELAY_MS = 10_000;
/** Currencies without flying coins. */
const SHOWN_AS_IT_COMES: readonly Kind[] = ['redpacket', 'bloodCoin'];

interface Amount {
  owned: () => number;
  /** Amount in the money bar. On the farm, the bars read the farm's store. */
  shown?: (inFarm: boolean) => number;
}
const store = () => farm.player?.warehouse;

/** By item id. */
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

/** How much the player has of a currency. */
export const ownedAmount = (id: number): number => AMOUNTS[id]?.owned() ?? 0;

/** Whether the player can pay the price, even if some of the money is still flying to the bar. */
export const canPay = (price: number, currency: number = WarehouseID.Diamond): boolean =>
  ownedAmount(currency) >= price;

/** The amount that the money bar shows, or null if there is no bar for the item. */
export const shownAmount = (id: number, inFarm = game.SCENE === Scene.Farm): number | null =>
  AMOUNTS[id]?.shown?.(inFarm) ?? null;

/** Applies a change of money. The message may be about another player at the table. */
export function takeMoney({ uid, type, code, money }: Message<'common', 'S2C_UPDATE_MONEY'>): void {
  const kind = KINDS[type];
  const isHeld = kind === 'coin' && code === HELD_FOR_TITLE;
  if (uid === user.uid && kind && !isHeld) {
    user.updateNewRich[kind] = money;
    if (SHOWN_AS_IT_COMES.includes(kind)) user.userAssetsUi[kind] = money;
    tellFarm(kind, money);
    // The coins have already landed.
    if (performance.now() < (early.get(kind) ?? Number.NEGATIVE_INFINITY) + REPORT_DELAY_MS) showPurse();
    early.delete(kind);
  }
  if (SHOWN_AT_ONCE.includes(code)) forceUpdateMoney();
}

/** Applies the answer to a request for the current money. */
export function initiaciveUpdateMoney({ coin, fujuan, diamonds }: Message<'common', 'S2C_GET_MONEY'>): void {
  const totals = { coin, fuquan: fujuan, diamond: diamonds };
  Object.assign(user.userAssetsUi, totals);
  takeTotals(totals);
}

/** Applies totals from the server and shows them at once. */
export function takeTotals(totals: { readonly [K in Kind]?: number }): void {
  Object.assign(user.updateNewRich, totals);
  showPurse();
}

/** Updates the money bars, including those of the farm, which otherwise wait for flying coins. */
function showPurse(): void {
  forceUpdateMoney();
  store()?.refreshArrayBean([WarehouseID.Bean, WarehouseID.Diamond]);
}

/** Sets the money bars to the current amounts. Does nothing during a series of lottery draws. */
export function forceUpdateMoney(): void {
  if (user.multipleLotteryDrawState) return;
  for (const kind of ['coin', 'fuquan', 'diamond'] as const) show(kind);
}

/** The same for one currency (50 beans, 2 coupons, 5 diamonds), or shows the given amount. */
export function forceUpdateMoneyByType(id: number, amount?: number): void {
  const kind = BARS[id];
  if (!kind) return;
  if (user.userAssetsUi[kind] === user.updateNewRich[kind]) early.set(kind, performance.now());
  show(kind, amount);
}

/** While coins are landing, the bar may show less than the player has. The farm's store always gets the real amount. */
function show(kind: Kind, amount = user.updateNewRich[kind]): void {
  user.userAssetsUi[kind] = amount;
  tellFarm(kind, user.updateNewRich[kind]);
}

/** Updates the beans and diamonds in the farm's store. */
function tellFarm(kind: Kind, cnt: number): void {
  const id = ITEMS[kind];
  if (id) store()?.refreshWares([{ id, cnt }]);
}
