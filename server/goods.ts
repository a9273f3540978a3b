// What a player owns, by item. Money is in the purse, skins in the wardrobe, everything else in the bag; `award` and `spend`
// find the right place.

import { WarehouseID } from '#protocol/items.ts';
import { isSkinKind } from '#protocol/numbers.ts';
import type { Item } from '#protocol/webApi.ts';
import { effects, prolong, worksAtOnce } from './effects.ts';
import { goodsIn, ITEMS, SKIN_PRICES, STORED, STORES } from './farm/tables.ts';
import type { Player } from './player.ts';
import { Privilege, privilegeOf, rateOf } from './privileges.ts';
import { give, take, type Amounts, type Money } from './purse.ts';
import type { Module } from './server.ts';
import { matchmakers } from './tables/matchmakers.ts';

/** `seconds`: how long a skin can be worn; permanent without it. */
export type Good = Item & { seconds?: number };

declare global {
  interface AccountSections {
    /** Item → amount. */
    bag: Record<number, number>;
    store: { level: number };
    /** `end`: when the skin expires, in milliseconds; 0 for permanent ones. */
    wardrobe: { skins: { type: number; id: number; end: number }[] };
  }
}

const MONEY: Record<number, Money> = { 1: 'beans', 50: 'beans', 2: 'coupons', 5: 'diamonds', 119: 'bloodCoins' };
const { Gold, Book, Search, Clover, ProductCreditCoupon } = WarehouseID;
/** An empty stock of the farm's currencies, so that the client hears of those that are at 0. */
const NOTHING: Readonly<Record<number, number>> = Object.fromEntries(
  [WarehouseID.Money, Gold, Book, Search, Clover, ProductCreditCoupon, ...STORED].map((id) => [id, 0]),
);
/** Updates the money bar at once, without the animation of flying coins. */
const SHOWN_AT_ONCE = 11;

const isSkin = ({ type }: Good): boolean => isSkinKind(type);

export function countOf(player: Player, id: number): number {
  const money = MONEY[id];
  return money ? player.data('purse')[money] : (player.data('bag')[id] ?? 0);
}

/** The pass offers its skins again after some months. A player who already has one gets its price instead. */
function withoutSeconds(player: Player, goods: readonly Good[]): Good[] {
  const owned = new Set<number>();
  return goods.flatMap((good) => {
    const price = SKIN_PRICES.get(good.id);
    if (!price || isSkin(good)) return [good];
    const isNew = countOf(player, good.id) === 0 && !owned.has(good.id);
    owned.add(good.id);
    const more = good.num - (isNew ? 1 : 0);
    return [
      ...(isNew ? [{ ...good, num: 1 }] : []),
      ...(more > 0 ? price.map(({ id, num }) => ({ id, num: num * more })) : []),
    ];
  });
}

/** What the player gets for these goods. A box of materials is replaced by its contents, each kind once. */
export function unpacked(player: Player, packed: readonly Good[]): Good[] {
  const all: Good[] = [];
  const found = new Map<number, Good>();
  for (const good of withoutSeconds(player, packed)) {
    const inside = isSkin(good) ? [] : goodsIn(ITEMS.get(good.id)?.randomItems ?? []);
    if (inside.length === 0) all.push(good);
    for (let i = 0; i < good.num && inside.length > 0; i++) {
      const { id, num } = inside[Math.floor(player.server.random() * inside.length)]!;
      const known = found.get(id);
      if (known) known.num += num;
      else {
        const thing = { id, num };
        found.set(id, thing);
        all.push(thing);
      }
    }
  }
  return all;
}

/** Adds up the amounts of the same good. */
export function summed(goods: readonly Good[]): Good[] {
  const all = new Map<string, Good>();
  for (const good of goods) {
    const key = `${good.type ?? 4} ${good.id}`;
    all.set(key, { ...good, num: good.num + (all.get(key)?.num ?? 0) });
  }
  return [...all.values()];
}

/** Grants goods. The client gets the new totals before the reply. */
export function award(player: Player, packed: readonly Good[]): void {
  const goods = unpacked(player, packed);
  const { money, items } = sorted(goods.filter((good) => !isSkin(good)));
  give(player, money);
  for (const [id, count] of items) {
    if (!worksAtOnce(id) || count === 0) continue;
    prolong(player, id, count);
    items.delete(id);
  }
  changeBag(player, items, 1);
  for (const good of goods) if (isSkin(good)) addSkin(player, good);
}

/** Takes all of the goods or, if one is short, nothing. Beans at stake in a running hand can't be spent. */
export function spend(player: Player, goods: readonly Item[]): boolean {
  const { money, items } = sorted(goods);
  if (money.beans && matchmakers.get(player.server)?.isAtStake(player, 'beans')) return false;
  const bag = player.data('bag');
  if ([...items].some(([id, count]) => (bag[id] ?? 0) < count)) return false;
  if (!take(player, money, { code: SHOWN_AT_ONCE })) return false;
  changeBag(player, items, -1);
  return true;
}

function sorted(goods: readonly Item[]): { money: Amounts; items: Map<number, number> } {
  const money: Amounts = {};
  const items = new Map<number, number>();
  for (const { id, num } of goods) {
    if (!Number.isSafeInteger(num) || num < 0) throw new Error(`invalid amount ${num} of item ${id}`);
    const kind = MONEY[id];
    if (kind) money[kind] = (money[kind] ?? 0) + num;
    else items.set(id, (items.get(id) ?? 0) + num);
  }
  return { money, items };
}

function changeBag(player: Player, items: ReadonlyMap<number, number>, sign: 1 | -1): void {
  if (items.size === 0) return;
  const bag = player.data('bag');
  for (const [id, count] of items) {
    bag[id] = (bag[id] ?? 0) + sign * count;
    if (bag[id] === 0) delete bag[id];
  }
  player.push('manage', 'S2C_ITEMS_INFO', {
    items: [...items.keys()].map((id) => ({ id, cnt: bag[id] ?? 0 })),
    loads: warehouseLoads(player),
  });
  for (const [id, count] of items) player.server.happened.tell('moved', player, { id, by: sign * count });
}

/** Tells the client the warehouse's size. */
export const tellRoom = (player: Player): void =>
  player.push('manage', 'S2C_ITEMS_INFO', { items: [], loads: warehouseLoads(player) });

/** All items in the bag and, with 0, those that are used up: the client may still show them. */
function wholeBag(player: Player) {
  const bag = { ...NOTHING, ...player.data('bag') };
  const items = Object.entries(bag).map(([id, cnt]) => ({ id: Number(id), cnt }));
  return { items, loads: warehouseLoads(player) };
}

export const tellBag = (player: Player): void => player.push('manage', 'S2C_ITEMS_INFO', wholeBag(player));

/** Goods as the farm's messages write them. */
export const onWire = (goods: readonly Item[]) => goods.map(({ id, num }) => ({ id, cnt: num }));

// ---- the farm's warehouse

/** Used space, total space, and the space that the warehouse's level gives. */
export function warehouseLoads(player: Player): [number, number, number] {
  const capacity = STORES.get(player.data('store').level)?.capacity ?? 0;
  const used = Object.entries(player.data('bag')).reduce(
    (sum, [id, count]) => sum + (STORED.has(Number(id)) ? count : 0),
    0,
  );
  const more = privilegeOf(player, Privilege.Room) + rateOf(capacity, privilegeOf(player, Privilege.RoomRate));
  return [used, capacity + more, capacity];
}

/** Whether the warehouse has room for these goods. Most goods take none. */
export function hasRoom(player: Player, goods: readonly Item[]): boolean {
  const [used, capacity] = warehouseLoads(player);
  const more = goods.reduce((sum, { id, num }) => sum + (STORED.has(id) ? num : 0), 0);
  return more === 0 || used + more <= capacity;
}

/** Adds the time of a temporary skin to what is left of it. */
function addSkin(player: Player, { id, type = 0, seconds }: Good): void {
  const { skins } = player.data('wardrobe');
  const now = player.server.clock.now();
  const owned = skins.find((skin) => skin.id === id && skin.type === type);
  const end = seconds ? Math.max(now, owned?.end ?? 0) + seconds * 1000 : 0;
  if (!owned) skins.push({ type, id, end });
  else if (owned.end !== 0) owned.end = end;
}

/** Five card counters, for new players to try. */
const FIRST_BAG = { 51: 5 };

export const goods: Module = (server) => {
  effects(server);
  server.keep('bag', () => ({ ...FIRST_BAG }));
  server.keep('store', () => ({ level: 1 }));
  server.greet('manage', 'S2C_ITEMS_INFO', wholeBag);
  server.keep('wardrobe', () => ({ skins: [] }));
};
