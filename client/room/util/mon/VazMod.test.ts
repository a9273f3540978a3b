import { expect, test, vi } from 'vitest';
import { PokerAttributes } from '#client/room/main/poker/PokerAttributes.ts';
import { PokerParse } from '#client/room/main/poker/PokerParse.ts';
import { VazMod } from './VazMod.ts';

test('reads figure and suit from a card code, also of jokers', () => {
  expect([31, 154, 160, 165, 170, 175].map(PokerParse.getFigure)).toEqual([3, 15, 16, 16, 17, 17]);
  expect([31, 154, 160, 170, 95].map(PokerParse.getPattern)).toEqual([1, 4, 5, 6, 5]);
  expect(VazMod.numToObj(160)).toEqual({ value: 16, type: 0 });
});

test.each([
  [31, [0, 0], { isWild: false, wildNum: 0, wildTag: 2 }],
  [143, [14, 5], { isWild: true, wildNum: 14, wildTag: 0 }],
  [52, [14, 5], { isWild: true, wildNum: 5, wildTag: 1 }],
  [52, [14], { isWild: false, wildNum: 0, wildTag: 1 }],
])('tells whether %i is wild among %j', (card, wildFigures, answer) => {
  expect(PokerParse.isWildCard(card, wildFigures)).toEqual(answer);
});

test('builds a feature value and reads it back', () => {
  expect(VazMod.calcFeatureValue(41, 1, 15)).toBe(41010154);
  expect(VazMod.resolveFeatureValue(51010004)).toEqual({ a: 51, b: 1, c: 4 });
  expect(VazMod.resolveFeatureValue(21050034)).toEqual({ a: 21, b: 5, c: 34 });
  expect(VazMod.resolveFeatureValue()).toEqual({ a: 0, b: 0, c: 0 });
});

test('turns cards into records and back into codes', () => {
  expect(VazMod.objToNum({ value: 14, type: 3 })).toBe(143);
  expect(VazMod.objToArr(VazMod.numToObj([143, 31]))).toEqual([
    { value: 14, type: 3 },
    { value: 3, type: 1 },
  ]);
  expect(VazMod.cardsToObj_ToArr_SortRise([160, 32, 31]).map((card) => card.value * 10 + card.type)).toEqual([
    31, 32, 160,
  ]);
  const log = vi.spyOn(console, 'error').mockImplementation(() => {});
  expect(VazMod.objToNum({ value: 14 })).toBeUndefined();
  expect(log).toHaveBeenCalledWith('[table]', '转换牌失败', { value: 14 });
});

test('compares lists of cards', () => {
  expect(VazMod.isContains_PokerArr([31, 142], 144)).toBe(true);
  expect(VazMod.isContains_PokerArr([31], 41)).toBe(false);
  expect(VazMod.getRemainCards([31, 41, 51], [41])).toEqual([31, 51]);
  expect(VazMod.getRemainCardsByObj([51, 31, 31, 31], [31, 41])).toEqual([31, 31, 51]);
  expect(VazMod.isContains([31, 31], 31, [31])).toBe(true);
  expect(VazMod.isContains([31], 31, [31, 31])).toBe(false);
  const records = Object.values(VazMod.numToObj([160, 170, 31]));
  expect(VazMod.checkKingBombIsToMore(1, records)).toBe(true);
  expect(VazMod.checkKingBombIsToMore(2, records)).toBe(false);
});

test('shows a card with its own figure or as a wild card', () => {
  const card = new PokerAttributes();
  card.setPokerValue(143);
  expect([card.getFigure(), card.getPattern(), card.isWild()]).toEqual([14, 3, false]);
  card.setWildValue(5);
  expect(card.isWild()).toBe(true);
  card.reset();
  expect([card.getPokerValue(), card.getWildValue()]).toEqual([0, 0]);
});
