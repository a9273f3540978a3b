import { expect, test } from 'vitest';
import { figures, hand } from '#bench/rules/hand.ts';
import type { FinderEntry } from '../mon/TipsFeature.ts';
import { VazTipsOperate } from '../VazPokerParse/VazTipsOperate.ts';
import { FoursomeOperate } from './FoursomeOperate.ts';
import { FoursomeTipsFeature } from './FoursomeTipsFeature.ts';

const operate = new FoursomeOperate();
const finders = new FoursomeTipsFeature(operate);
const FOUR_JOKERS = [160, 160, 170, 170];
const listed = (entries: readonly FinderEntry[]): string[] => entries.map(({ cards }) => figures(cards));

test.each([
  ['3', 1010034],
  ['16 16', 2010164],
  ['16 17', 0],
  ['17 16 17 16', 51010004],
  ['7 7 7 7 7', 41050074],
  ['7 7 7 16 16', 5010074],
  ['7 7 7 3', 0],
  ['7 7 7 7 3 4', 0],
  ['7 7 7 7 3 3 4 4', 0],
  ['7 7 7 8 8 8 3 4', 0],
  ['3 3 4 4 5 6', 0],
  ['3 3 4 4 5 5', 22030034],
  ['10 11 12 13 14', 21050104],
  ['11 12 13 14 15', 0],
  ['8 8 8 9 9 9 5 5 6 6', 25020084],
  ['8 8 8 9 9 9 5 5 5 5', 25020054],
  ['8 8 8 9 9 9 5 5 6 7', 0],
])('%s is worth %i', (cards, value) => expect(operate.getFeature(hand(cards))).toBe(value));

test.each([
  ['little jokers over twos', 2010164, 2010154, 1],
  ['big jokers over little ones', 2010174, 2010164, 1],
  ['four jokers over eight cards', 51010004, 41080154, 1],
  ['eight cards over four jokers', 41080154, 51010004, -1],
  ['five threes over four twos', 41050034, 41040154, 1],
  ['four aces over four kings', 41040144, 41040134, 1],
  ['a bomb over its equal', 41040144, 41040144, -1],
  ['a straight of five over one of six', 21050034, 21060034, 0],
])('compares %s', (_, mine, last, answer) => expect(operate.compareTZZ(mine, last)).toBe(answer));

test('takes all cards of a figure as one bomb', () => {
  const sevens = hand('7 7 7 7 7 7 3');
  expect(listed(finders.getAllBomb(sevens, 41050084)[0])).toEqual(['7 7 7 7 7 7']);
  expect(finders.getAllBomb(sevens, 41060084)[0]).toEqual([]);
  expect(listed(finders.getAllBomb(hand('7 7 7 7 7 7 7 7'), 0)[0])).toEqual(['7 7 7 7 7 7 7 7']);
  expect(finders.getMyBomb(hand('7 7 7 7 7 7 7 7 16 17')).map(figures)).toEqual(['7 7 7 7', '7 7 7 7', '16 17']);
});

test('keeps four jokers together when following', () => {
  expect(finders.getAllJokePair(FOUR_JOKERS)[0]).toEqual([{ cards: FOUR_JOKERS, tzz: 51010004 }]);
  expect(listed(finders.getAllOnePair(FOUR_JOKERS, 0)[0])).toEqual(['16 16', '17 17']);
  expect(finders.getAllOnePairEX(FOUR_JOKERS, 0)[0]).toEqual([]);
});

test('removes both copies of a used card from the rest', () => {
  expect(finders.getAllTrio([31, 32, 33, 33], 0)).toEqual([[{ cards: [31, 32, 33], tzz: 3010034 }], []]);
  expect(finders.getAllTrio([31, 32, 33, 34], 0)[1]).toEqual([34]);
  expect(finders.getAllTrio([31, 32, 33, 34], 0, true)[0]).toEqual([]);
  expect(finders.getAllTrioWithSingleEx(hand('3 3 3 5'), 0)[0]).toEqual([]);
});

test.each([
  ['a pair of jokers over twos', [160, 160, 31, 52], 2010154, ['16 16']],
  [
    'bombs from the weakest to the strongest',
    [...hand('3 3 3 3 3 9 9 9 9 12'), ...FOUR_JOKERS],
    41040084,
    ['9 9 9 9', '3 3 3 3 3', '16 16 17 17'],
  ],
])('hints: %s', (_, cards, last, plays) => {
  const hints = new VazTipsOperate(operate, finders).getHintCardsType(cards, last, false);
  expect(hints.map(([play]) => figures(play))).toEqual(plays);
});
