// The backpack: its items, what using them does, and their selling prices.

import type { MessageFields } from '#protocol/messages.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { rowsOf } from '../configs.ts';
import { isTimeCard, running, start } from '../effects.ts';
import { award, countOf, spend } from '../goods.ts';
import { BEANS, COUPONS } from '../items.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { GameServer, Module } from '../server.ts';
import { ownedSkins } from '../wardrobe/worn.ts';

type Entry = NonNullable<MessageFields<'knapsack', 'S2C_SHOW_KNAPSACK_INFO'>['pInfo']>[number];
interface Content {
  id: number;
  count: number;
}

const FOR_EVER = -1;

/** Result codes of using an item. */
const Use = { done: 0, kindIsActive: 1, tooFew: 2, notUsable: 3 } as const;

/** Selling prices in beans. */
const PRICES: Readonly<Record<number, number>> = {
  58: 50_000,
  59: 200_000,
  60: 3_000_000,
  61: 1_200_000,
  62: 500_000,
  63: 200_000,
  64: 80_000,
};

const SURPRISE_BOX = 70;
const CHOICE_BOX = 71;
const FRAGMENTS = 74;
const FRAGMENTS_PER_BOX = 10;

const CHOICES: readonly Content[] = [
  { id: 62, count: 8 },
  { id: 61, count: 3 },
  { id: 60, count: 1 },
];

/** A surprise box holds one of these. */
const SURPRISES: readonly (Content & { weight: number })[] = [
  { id: BEANS, count: 200_000, weight: 15 },
  { id: BEANS, count: 500_000, weight: 10 },
  { id: BEANS, count: 2_000_000, weight: 3 },
  { id: 51, count: 3, weight: 8 },
  { id: 52, count: 2, weight: 8 },
  { id: 53, count: 3, weight: 8 },
  { id: 58, count: 2, weight: 4 },
  { id: 59, count: 1, weight: 4 },
  { id: 63, count: 2, weight: 4 },
  { id: 64, count: 3, weight: 4 },
  ...[75, 76, 77, 79, 80, 81, 83, 84, 85, 86].map((id) => ({ id, count: 1, weight: 2 })),
  { id: 5, count: 20, weight: 4 },
  { id: 1000, count: 1, weight: 4 },
  { id: 1001, count: 1, weight: 4 },
];
const ALL_WEIGHT = SURPRISES.reduce((sum, { weight }) => sum + weight, 0);

const rows = new Map(rowsOf('cfg_item').map((row) => [row.itemId, row]));
const isUsable = (id: number): boolean => (rows.get(id)?.canUse ?? 0) > 0 && !PRICES[id];

const seconds = (end: number): number => (end === 0 ? FOR_EVER : Math.ceil(end / 1000));

/** Sorted: active cards, usable items, other items, skins. */
function contents(player: Player): Entry[] {
  const active = running(player).map(({ item, end }) => ({
    type: GoodKind.Item,
    id: item,
    count: 1,
    endTime: seconds(end),
  }));
  const bag = { ...player.data('bag') };
  if (countOf(player, COUPONS) > 0) bag[COUPONS] = countOf(player, COUPONS);
  const items = Object.entries(bag)
    .map(([id, count]) => ({ id: Number(id), count }))
    .filter(({ id }) => (rows.get(id)?.vizType ?? -1) > 0)
    .sort((a, b) => Number(isUsable(b.id)) - Number(isUsable(a.id)) || a.id - b.id)
    .map(({ id, count }) => entryOf(id, count));
  const skins = ownedSkins(player).map(({ type, id, end }) => ({ type, id, count: 1, endTime: seconds(end) }));
  return [...active, ...items, ...skins];
}

function entryOf(id: number, count: number): Entry {
  const price = PRICES[id];
  return {
    type: GoodKind.Item,
    id,
    count,
    canUse: isUsable(id) && (id !== FRAGMENTS || count >= FRAGMENTS_PER_BOX) ? 1 : 0,
    cInfo: id === CHOICE_BOX ? [...CHOICES] : [],
    endTime: FOR_EVER,
    ...(price && { sellId: BEANS, sellCount: price }),
  };
}

function surprises(server: GameServer, boxes: number): Content[] {
  const all = new Map<number, number>();
  for (let i = 0; i < boxes; i++) {
    let place = server.random() * ALL_WEIGHT;
    const { id, count } = SURPRISES.find(({ weight }) => (place -= weight) < 0) ?? SURPRISES[0]!;
    all.set(id, (all.get(id) ?? 0) + count);
  }
  return [...all].map(([id, count]) => ({ id, count }));
}

const give = (player: Player, goods: readonly Content[]): void =>
  award(
    player,
    goods.map(({ id, count: num }) => ({ id, num })),
  );

/** Opens boxes; null for an invalid request. */
function open(player: Player, id: number, choice: number, count: number): Content[] | null {
  if (id === SURPRISE_BOX) return spend(player, [{ id, num: count }]) ? surprises(player.server, count) : null;
  if (id === CHOICE_BOX) {
    const chosen = CHOICES.find((one) => one.id === choice);
    if (!chosen || !spend(player, [{ id, num: count }])) return null;
    return [{ id: chosen.id, count: chosen.count * count }];
  }
  if (count % FRAGMENTS_PER_BOX > 0) return null;
  return spend(player, [{ id, num: count }]) ? [{ id: SURPRISE_BOX, count: count / FRAGMENTS_PER_BOX }] : null;
}

function use(player: Player, id: number, choice: number, count: number): MessageFields<'knapsack', 'S2C_USE_KNAPSACK'> {
  if (!isUsable(id)) return { errCode: Use.notUsable };
  if (count < 1 || countOf(player, id) < count) return { errCode: Use.tooFew };
  if (isTimeCard(id)) {
    if (!start(player, id)) return { errCode: Use.kindIsActive };
    spend(player, [{ id, num: 1 }]);
    return { errCode: Use.done };
  }
  if (![SURPRISE_BOX, CHOICE_BOX, FRAGMENTS].includes(id)) return { errCode: Use.notUsable };
  const received = open(player, id, choice, count);
  if (!received) return { errCode: Use.tooFew };
  give(player, received);
  return { errCode: Use.done, cInfo: received };
}

const knapsack: Module = (server) => {
  server.on('knapsack', {
    C2S_SHOW_KNAPSACK_INFO: (player) => say('knapsack', 'S2C_SHOW_KNAPSACK_INFO', { pInfo: contents(player) }),
    C2S_USE_KNAPSACK: (player, { id, subId, count }) =>
      say('knapsack', 'S2C_USE_KNAPSACK', use(player, id, subId, count)),
    C2S_SELL_KNAPSACK(player, { id, count }) {
      const price = PRICES[id];
      if (!price || count < 1 || !spend(player, [{ id, num: count }]))
        return say('knapsack', 'S2C_SELL_KNAPSACK', { errCode: 1 });
      const received = [{ id: BEANS, count: price * count }];
      give(player, received);
      return say('knapsack', 'S2C_SELL_KNAPSACK', { errCode: 0, cInfo: received });
    },
  });
};
export default knapsack;
