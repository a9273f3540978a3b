import { expect, test } from 'vitest';
import { hand } from '#bench/rules/hand.ts';
import { PokerTransform } from './PokerTransform.ts';

const NONE = [0, 0];
const ONE = [9, 0];
const TWO = [9, 10];

test.each([
  ['a pass', [], 0, NONE, []],
  ['no play', [31], -1, NONE, []],
  ['a wild single', [93], 1010091, ONE, [95]],
  ['a pair', [52, 91], 2010051, ONE, [52, 55]],
  ['a trio', [53, 91, 94], 3010051, ONE, [53, 55, 55]],
  ['a trio with a joker', [51, 52, 53, 160], 4010054, ONE, [53, 52, 51, 160]],
  ['a joker with a wild trio', [160, 91, 92, 93], 4010091, ONE, [160, 95, 95, 95]],
  ['four and a wild card as trio with a pair', [51, 52, 53, 54, 91], 5010051, ONE, [54, 53, 52, 51, 95]],
  ['a long bomb', [51, 52, 91, 101, 102], 41050051, TWO, [52, 51, 55, 55, 55]],
  ['a bomb of both wild kinds', [91, 92, 101, 102], 41040102, TWO, [105, 105, 105, 105]],
  ['a completed bomb', [51, 52, 53, 91], 41010051, ONE, [53, 52, 51, 55]],
  ['the joker pair', [160, 170], 51010004, NONE, [170, 160]],
  ['four jokers', [160, 170, 160, 170], 51010004, NONE, [170, 170, 160, 160]],
  ['a run of bombs', hand('7 7 7 7 8 8 8 8'), 61020074, NONE, [84, 83, 82, 81, 74, 73, 72, 71]],
  ['a straight to the ace', [111, 122, 133, 144, 91], 21050101, ONE, [144, 133, 122, 111, 105]],
  ['a pair straight', [31, 32, 41, 51, 52, 91], 22030031, ONE, [52, 51, 45, 41, 32, 31]],
  ['a plane with singles', hand('3 3 3 4 4 4 5 6'), 24020034, NONE, [43, 42, 41, 33, 32, 31, 61, 51]],
  ['a plane with a wild pair', hand('3 3 3 4 4 4 5 9 6 6'), 25020031, ONE, [43, 42, 41, 33, 32, 31, 62, 61, 51, 55]],
  ['four with two pairs', hand('5 5 5 9 6 7 7 9'), 9010051, ONE, [55, 53, 52, 51, 71, 72, 61, 65]],
  // The wings change the rank of this plane to 7.
  [
    'a whole hand',
    hand('5 5 5 6 6 6 7 7 7 8 8 8 9 9 9 9 10 10 10 10'),
    25040074,
    NONE,
    [83, 82, 81, 73, 72, 71, 63, 62, 61, 53, 52, 51, 104, 103, 102, 101, 94, 93, 92, 91],
  ],
  ['only the cards played', hand('7 7 7 7 8 8 8 9 9 9'), 25020074, NONE, [93, 92, 91, 83, 82, 81, 74, 73, 72, 71]],
])('puts the cards of a play in order: %s', (_, cards, value, wildFigures, shown) => {
  expect(new PokerTransform(cards, value, wildFigures).transForm()).toEqual(shown);
});
