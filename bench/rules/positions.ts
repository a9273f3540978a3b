// Random positions for the card rules, the conditions that must hold for each, and the search for the smallest hand that
// breaks one.

import { deckOf } from '#client/room/util/mon/deck.ts';
import { groupByFigure } from '#client/room/util/mon/figures.ts';
import type { HintEntry, Rules } from '#client/room/util/rules.ts';
import { rulesFor } from '#client/room/util/rules.ts';
import { GamePattern } from '#protocol/cards.ts';
import type { Game } from './reference.ts';
import { reference } from './reference.ts';

/** A card game and its wild figures. */
export interface Table {
  game: Game;
  gamePattern: number;
  wildInfo: readonly number[];
  rules: Rules;
}

export type Random = (below: number) => number;

/** Pseudo-random numbers, the same for the same seed. */
export function randomFrom(seed: number): Random {
  let state = seed >>> 0;
  return (below) => {
    state = (state + 0x6d2b79f5) >>> 0;
    let mixed = Math.imul(state ^ (state >>> 15), state | 1);
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61);
    return Math.floor((((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32) * below);
  };
}

export function shuffled(cards: readonly number[], random: Random): number[] {
  const list = [...cards];
  for (let i = list.length - 1; i > 0; i--) {
    const j = random(i + 1);
    [list[i], list[j]] = [list[j]!, list[i]!];
  }
  return list;
}

const GAMES: readonly [Game, number][] = [
  ['classic', GamePattern.CLASSIC],
  ['fourPlayers', GamePattern.FOUR],
  ['continuousBomb', GamePattern.CONTINUE_BOMB],
  ['wild', GamePattern.WILD],
  ['wild', GamePattern.WILD_SKYFLOOR],
];

export function tableOf(gamePattern: number, random: Random): Table {
  const figure = (): number => 3 + random(13);
  const sky = figure();
  const floor = ((sky - 3 + 1 + random(12)) % 13) + 3;
  const wildInfo =
    gamePattern === GamePattern.WILD ? [sky, 0] : gamePattern === GamePattern.WILD_SKYFLOOR ? [sky, floor] : [0, 0];
  const game = GAMES.find(([, pattern]) => pattern === gamePattern)![0];
  return { game, gamePattern, wildInfo, rules: rulesFor({ gamePattern, wildInfo }) };
}

export const PATTERNS = GAMES.map(([, pattern]) => pattern);

const typeOf = (value: number): number => Math.floor(value / 1_000_000);

/**
 * Random cards that are often a valid play: groups of neighbouring figures with gaps, wild cards, and single wings or pairs.
 */
export function likelyPlay({ gamePattern, wildInfo }: Table, random: Random): number[] {
  const { cards, largestHand } = deckOf(gamePattern);
  const deck = shuffled(cards, random);
  const figureOf = (card: number): number => Math.floor(card / 10);
  const start = 3 + random(12);
  const width = 1 + random(5);
  const size = 1 + random(gamePattern === GamePattern.FOUR ? 6 : 4);
  const gaps = random(2) * random(6);
  const wild = deck.filter((card) => wildInfo.includes(figureOf(card))).slice(0, gaps);
  const run = Array.from({ length: width }, (_, i) =>
    deck.filter((card) => figureOf(card) === start + i && !wild.includes(card)),
  );
  const body = shuffled(
    run.flatMap((group) => group.slice(0, size)),
    random,
  ).slice(wild.length);
  const others = deck.filter((card) => !body.includes(card) && !wild.includes(card));
  const wings = random(2) ? others : groupByFigure(others).flatMap((group) => group.slice(0, 2));
  const from = 2 * random(8);
  const play = [...body, ...wild, ...wings.slice(from, from + random(3) * width)].slice(0, largestHand);
  return play.slice(play.length % (1 + random(5)));
}

/** What is wrong with the value that the rules give these cards, if anything. */
export function valueFault(
  { game, rules, wildInfo }: Table,
  cards: readonly number[],
  wanted: number,
): string | undefined {
  const value = rules.getFeature([...cards], wanted);
  const expected = cards.length > 0 ? reference(game, cards, wanted, wildInfo) : 0;
  return value === expected ? undefined : `valued ${value} instead of ${expected}`;
}

/** All selections of `size` cards that differ in their figures. */
function* choices(cards: readonly number[], size: number): Generator<number[]> {
  const groups = groupByFigure(cards);
  const chosen: number[] = [];
  yield* choose(0, size);
  function* choose(from: number, left: number): Generator<number[]> {
    if (left === 0) yield [...chosen];
    if (left === 0 || from === groups.length) return;
    const group = groups[from]!;
    for (let take = 0; take <= Math.min(left, group.length); take++) {
      chosen.push(...group.slice(0, take));
      yield* choose(from + 1, left - take);
      chosen.length -= take;
    }
  }
}

/** Larger hands have too many selections to try all of them. */
const MOST_TO_TRY = 14;

/** Tries all selections of `size` cards, the size of the play to beat. */
function canBeat({ rules }: Table, hand: readonly number[], last: number, size: number): number[] | undefined {
  if (hand.length > MOST_TO_TRY) return undefined;
  const isBomb = typeOf(last) >= 41;
  const sizes = isBomb ? hand.map((_, i) => i + 1) : [...new Set([size, 2, 3, 4])];
  for (const one of sizes) {
    for (const cards of choices(hand, one)) {
      const value = rules.getFeature(cards, typeOf(last));
      if (value > 0 && rules.compareTzz(value, last) === 1) return cards;
    }
  }
  return undefined;
}

/** What is wrong with the hints for this hand, if anything. `last`: the play to beat, empty when leading. */
export function hintFault(table: Table, hand: readonly number[], last: readonly number[]): string | undefined {
  const { rules } = table;
  const toBeat = last.length > 0 ? rules.getFeature([...last]) : 0;
  const isLeading = toBeat === 0;
  const hints = rules.getAllHintCards(hand, toBeat, isLeading);
  if (hints.length === 0) {
    if (isLeading) return hand.length > 0 ? 'nothing to lead' : undefined;
    const missed = canBeat(table, hand, toBeat, last.length);
    return missed && `misses ${missed.join()}`;
  }
  const all = rules.getFeature([...hand], typeOf(toBeat));
  const canEnd = all > 0 && rules.compareTzz(all, toBeat) === 1;
  if (canEnd && !hints.some(([cards]) => cards.length === hand.length)) return 'misses that all cards can go at once';
  const sets = hints.map(([cards]) => cards.toSorted((a, b) => a - b).join());
  const twice = sets.find((cards, i) => sets.indexOf(cards) !== i);
  if (twice) return `offers ${twice} twice`;
  const lists = [hints, rules.getTypeCards(hand, toBeat, isLeading), rules.wiseHintCards(hand, toBeat)];
  for (const entry of lists.flat()) {
    const fault = entryFault(table, hand, toBeat, entry);
    if (fault) return `offers ${entry[0].join()} for ${entry[1]}: ${fault}`;
  }
  return undefined;
}

function entryFault(
  { rules }: Table,
  hand: readonly number[],
  toBeat: number,
  [cards, tzz]: HintEntry,
): string | undefined {
  const left = [...hand];
  for (const card of cards) {
    if (!left.includes(card)) return 'not in the hand';
    left.splice(left.indexOf(card), 1);
  }
  const value = rules.getFeature([...cards], typeOf(toBeat));
  if (value !== tzz) return `valued ${value}`;
  return rules.compareTzz(value, toBeat) === 1 ? undefined : 'does not beat the last play';
}

/** Removes cards one by one as long as the fault remains. */
export function smallest(cards: readonly number[], hasFault: (cards: readonly number[]) => boolean): readonly number[] {
  for (let i = 0; i < cards.length; i++) {
    const fewer = cards.toSpliced(i, 1);
    if (hasFault(fewer)) return smallest(fewer, hasFault);
  }
  return cards;
}

/** A hand of random size and, unless the player leads, a play of the other cards to beat. */
export function position(table: Table, random: Random): { hand: number[]; last: number[] } {
  const { cards, largestHand } = deckOf(table.gamePattern);
  const deck = shuffled(cards, random);
  // Sometimes a hand that can be played at once.
  const end = random(4) === 0 ? likelyPlay(table, random) : [];
  const hand = end.length > 0 ? end : deck.splice(0, 1 + random(random(2) ? MOST_TO_TRY : largestHand));
  const plays = table.rules.getAllHintCards(deck.slice(0, largestHand), 0, true);
  const last = random(4) === 0 ? [] : (plays[random(plays.length)]?.[0] ?? []);
  return { hand, last };
}

const WANTED = [0, 0, 4, 5, 8, 9, 21, 22, 23, 24, 25];
/** Valuing a play is much faster than finding hints. */
const PLAYS_PER_HAND = 10;

/** Checks this many random hands, and describes the smallest case of the first fault. */
export function findFault(seed: number, hands: number): string | undefined {
  const random = randomFrom(seed);
  for (let i = 0; i < hands; i++) {
    const table = tableOf(PATTERNS[i % PATTERNS.length]!, random);
    const where = `game ${table.gamePattern}, wild figures ${table.wildInfo.join()}`;
    for (let play = 0; play < PLAYS_PER_HAND; play++) {
      const wanted = WANTED[random(WANTED.length)]!;
      const cards = likelyPlay(table, random);
      if (!valueFault(table, cards, wanted)) continue;
      const least = smallest(cards, (fewer) => valueFault(table, fewer, wanted) !== undefined);
      return `${where}: ${least.join()} after type ${wanted}: ${valueFault(table, least, wanted)}`;
    }
    const { hand, last } = position(table, random);
    if (!hintFault(table, hand, last)) continue;
    const least = smallest(hand, (fewer) => hintFault(table, fewer, last) !== undefined);
    return `${where}: hand ${least.join()} after ${last.join() || 'nothing'}: ${hintFault(table, least, last)}`;
  }
  return undefined;
}
