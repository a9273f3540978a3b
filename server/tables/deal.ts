import { createHash } from 'node:crypto';
import { deckOf } from '#client/forServer/cards.ts';
import type { CardCode } from '#protocol/cards.ts';
import { gameOf } from '#protocol/games.ts';
import { deckFor, gathered, type House } from './house.ts';

/** Random numbers from a seed of any length. The seed is long enough that it can't be found from the cards of one hand. */
export function chances(seed: string): (below: number) => number {
  let block = Buffer.alloc(0);
  let blocks = 0;
  return (below) => {
    if (block.length === 0) block = createHash('sha256').update(`${seed} ${blocks++}`).digest();
    const number = block.readUInt32LE();
    block = block.subarray(4);
    return Math.floor((number / 2 ** 32) * below);
  };
}

export function shuffle<T>(list: readonly T[], chance: (below: number) => number): T[] {
  const shuffled = [...list];
  for (let last = shuffled.length - 1; last > 0; last--) {
    const other = chance(last + 1);
    [shuffled[last], shuffled[other]] = [shuffled[other]!, shuffled[last]!];
  }
  return shuffled;
}

export interface Deal {
  hands: CardCode[][];
  bottom: CardCode[];
  /** The sky and the floor wild figure; 0 if the game has none. */
  wild: [sky: number, floor: number];
  /** Who bids first. */
  first: number;
}

/** The same deal, moved on by this many seats. */
export const turned = (cards: Deal, by: number): Deal => ({
  ...cards,
  hands: cards.hands.map((_, seat) => cards.hands.at(seat - by)!),
  first: (cards.first + by) % cards.hands.length,
});

export const seatsOf = (pattern: number): number => gameOf(pattern).seats;

/** Figures that can be wild: three to two, without jokers. */
const LOWEST = 3;
const FIGURES = 13;

/** Deals a hand. `again`: how often it was dealt again because nobody called. */
export function deal(pattern: number, seed: string, again: number, house?: House): Deal {
  const chance = chances(`${seed} ${again}`);
  const deck = deckFor(deckOf(pattern).cards, house);
  const cards = house?.isGathered ? gathered(deck, chance) : shuffle(deck, chance);
  const seats = seatsOf(pattern);
  const bottom = cards.splice(0, gameOf(pattern).bottom);
  const size = cards.length / seats;
  const hands = Array.from({ length: seats }, (_, seat) => cards.slice(seat * size, (seat + 1) * size));
  const sky = LOWEST + chance(FIGURES);
  const floor = LOWEST + ((sky - LOWEST + 1 + chance(FIGURES - 1)) % FIGURES);
  const { wild } = gameOf(pattern);
  return {
    hands,
    bottom,
    wild: [wild > 0 ? sky : 0, wild > 1 ? floor : 0],
    first: house && house.first >= 0 ? house.first : chance(seats),
  };
}
