// Knowledge: farmers learn by planting, feeding animals, making feed and reading books. It speeds up the same kind of work.

import { KnowledgeID } from '#client/forServer/tables.ts';
import { rowsOf } from '../configs.ts';
import { award, onWire, spend, summed } from '../goods.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { Deed } from './deeds.ts';
import { ANIMALS, CROPS, goodsIn, PRODUCTS } from './tables.ts';

declare global {
  interface AccountSections {
    /** Kind of knowledge → experience. */
    knowledge: Record<number, number>;
  }
}

const ROWS = rowsOf('cfg_knowledgeLvTitle');
const KINDS = rowsOf('cfg_knowledge').map(({ subId }) => subId);
const levelsOf = (subId: number) => ROWS.filter((row) => row.subId === subId);

export const FEED_MILL = 10_010;
const A_BOOK = 1;
/** Book → the experience that it gives. */
const BOOKS = new Map(rowsOf('cfg_item').map((row) => [row.itemId, row.effectType === A_BOOK ? row.effectNum : 0]));
const SHORT = 1;
const REFUSED = 2;

const experienceIn = (player: Player, subId: number): number => player.data('knowledge')[subId] ?? 0;
const mostOf = (subId: number): number => levelsOf(subId).at(-1)!.needExp;

function levelIn(player: Player, subId: number): number {
  const passed = levelsOf(subId).filter(({ needExp }) => needExp <= experienceIn(player, subId));
  return Math.min(passed.length + 1, levelsOf(subId).length);
}

/** How much faster the work is, in 1/10000, as with privileges. */
export const knowledgeEffect = (player: Player, subId: KnowledgeID): number =>
  levelsOf(subId)[levelIn(player, subId) - 1]!.effectNum;

const record = (player: Player, subId: number) => {
  const level = levelIn(player, subId);
  return { subId, level, oldLv: level, exper: experienceIn(player, subId) };
};

export const knowledgeOf = (player: Player) => KINDS.map((subId) => record(player, subId));

/** Adds experience. A new level brings its reward. */
function learn(player: Player, subId: number, amount: number) {
  const oldLv = levelIn(player, subId);
  player.data('knowledge')[subId] = Math.min(mostOf(subId), experienceIn(player, subId) + amount);
  const reached = levelsOf(subId).slice(oldLv, levelIn(player, subId));
  const reward = summed(reached.flatMap(({ titleReward }) => goodsIn(titleReward)));
  award(player, reward);
  return { ...record(player, subId), oldLv, reward: onWire(reward) };
}

/** What a deed teaches: the longer the work takes, the more. Crops are named by their product. */
function lesson(deed: Deed, thing: number): [subId: number, amount: number] | undefined {
  const crop = [...CROPS.values()].find(({ harvest }) => harvest[0]?.[0] === thing);
  const feed = PRODUCTS.find(({ productId, productType }) => productId === FEED_MILL && productType === thing);
  const animal = ANIMALS.get(thing);
  if (deed === Deed.Plant && crop) return [KnowledgeID.FarmKnowledge, crop.plantExp * crop.productionTime];
  if (deed === Deed.Feed && animal) return [KnowledgeID.AnimalKnowledge, animal.animalExp * animal.feedtime];
  if (deed === Deed.Produce && feed) return [KnowledgeID.FabricateKnowledge, feed.feedExp * feed.productionTime];
  return undefined;
}

/** Reads books, but no more than are needed for the highest level: the client relies on it. */
function read(player: Player, subId: number, book: number, count: number) {
  const worth = BOOKS.get(book) ?? 0;
  const missing = KINDS.includes(subId) ? mostOf(subId) - experienceIn(player, subId) : 0;
  if (worth === 0 || missing === 0 || count < 1) return { errCode: REFUSED };
  const num = Math.min(count, Math.ceil(missing / worth));
  if (!spend(player, [{ id: book, num }])) return { errCode: SHORT };
  return { abilityInfo: learn(player, subId, num * worth) };
}

export const knowledge: Module = (server) => {
  server.keep('knowledge', () => ({}));

  server.happened.on('deed', (player, { deed, thing }) => {
    const [subId, amount] = lesson(deed, thing) ?? [];
    if (!subId || !amount || experienceIn(player, subId) >= mostOf(subId)) return;
    const abilityInfo = learn(player, subId, amount);
    player.push('manage_hall_cmd', 'S2C_KNOWLEDGE_INFO', { abilityInfo });
  });

  server.on('manage_hall_cmd', {
    C2S_KNOWLEDGE_LEVEL: (player, { subId, proId, count }) =>
      say('manage_hall_cmd', 'S2C_KNOWLEDGE_LEVEL', read(player, subId, proId, count)),
  });
};
