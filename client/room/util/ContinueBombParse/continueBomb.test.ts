import { expect, test } from 'vitest';
import { figures, hand } from '#bench/rules/hand.ts';
import type { FinderEntry } from '../mon/TipsFeature.ts';
import { ContinueBombOperate } from './ContinueBombOperate.ts';
import { ContinueBombTipsFeature } from './ContinueBombTipsFeature.ts';
import { ContinueBombTipsOperate } from './ContinueBombTipsOperate.ts';

const operate = new ContinueBombOperate({ gamePattern: 7 });
const finders = new ContinueBombTipsFeature(operate);
const listed = (entries: readonly FinderEntry[]): string[] => entries.map(({ cards }) => figures(cards));

test.each([
  ['7 7 7 7', 41010074],
  ['15 15 15 15', 41010154],
  ['7 7 7 7 8 8 8 8', 61020074],
  ['7 7 7 7 8 8 8 8 9 9 9 9', 81030074],
  ['13 13 13 13 14 14 14 14', 61020134],
  ['14 14 14 14 15 15 15 15', 9010154],
  ['3 3 3 3 5 5 5 5', 9010054],
  ['16 16', 51000024],
  ['17 16', 51010014],
  ['16 16 16 16 17 17 17 17', 151040044],
  ['7 7 7 16 16', 5010074],
  ['7 7 7 16 17', 0],
  // A run of trios does not reach the jokers.
  ['15 15 15 16 16 16 3 3 4 4', 0],
])('%s is worth %i', (cards, value) => expect(operate.getFeature(hand(cards))).toBe(value));

test.each([
  ['two little jokers over twos', 51000024, 41010154, 1],
  ['two jokers over two others', 51010014, 51000024, 0],
  ['three jokers over a run of two', 71010024, 61020134, 1],
  ['three jokers over a run of three', 71010024, 81030034, 0],
  ['a run of two over two jokers', 61020034, 51010014, 1],
  ['a run of two over a lower one', 61020074, 61020034, 1],
  ['a pair over a lower one', 2010074, 2010034, 1],
  ['a pair over a bomb', 2010074, 41010034, 0],
])('compares %s', (_, mine, last, answer) => expect(operate.compareTZZ(mine, last)).toBe(answer));

test('sorts the list when it looks for runs of bombs', () => {
  const cards = hand('8 8 8 8 7 7 7 7');
  operate.getFeature(cards);
  expect(figures(cards)).toBe('7 7 7 7 8 8 8 8');
});

test('finds bombs and their runs', () => {
  const cards = hand('7 7 7 7 5 5 5 5 6 6 6 6');
  const [five, six, seven] = ['5 5 5 5', '6 6 6 6', '7 7 7 7'] as const;
  const runs = [`${five} ${six}`, `${six} ${seven}`, `${five} ${six} ${seven}`];
  expect(listed(finders.getAllBomb(cards, 0)[0])).toEqual([five, six, seven, ...runs]);
  expect(cards[0]).toBe(51);
  expect(listed(finders.getAllBomb(cards, 61020044)[0])).toEqual(runs);
  expect(finders.getAllBomb(hand('14 14 14 14 15 15 15 15'), 0)[0]).toHaveLength(2);
  expect(listed(finders.getAllTrio(hand('7 7 7 8 8 8 8'), 0)[0])).toEqual(['7 7 7']);
});

test('finds joker bombs of every size, and a lone joker as a single', () => {
  const jokers = [160, 161, 170];
  expect(finders.getAllJokePair(jokers, 0)[0].map(({ cards }) => cards)).toEqual([[160, 161], jokers]);
  expect(finders.getAllJokePair(jokers, 61020034)[0].map(({ cards }) => cards)).toEqual([jokers]);
  expect(finders.getAllJokePair([31, 160])).toEqual([[], [31, 160]]);
  expect(listed(finders.getAllSingle([31, 160], 0)[0])).toEqual(['3', '16']);
  expect(listed(finders.getAllSingle([31, ...jokers], 0)[0])).toEqual(['3']);
});

test.each([
  ['13 13 13 13 14 14 14 14 15 15 15 15', '13 13 13 13 14 14 14 14'],
  // These cards are exactly a plane.
  ['5 5 5 6 6 6 6 7 7 7 7 8', '5 5 5 6 6 6 6 7 7 7 7 8'],
])('a drag over %s raises %s', (cards, raised) => {
  const [first] = new ContinueBombTipsOperate(operate, finders).getCards(hand(cards), 0, true);
  expect(figures([...first![0]].sort((a, b) => a - b))).toBe(raised);
});
