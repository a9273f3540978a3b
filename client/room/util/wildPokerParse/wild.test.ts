import { describe, expect, test } from 'vitest';
import { figures, hand } from '#bench/rules/hand.ts';
import type { HintEntry } from '../rules.ts';
import { FeatureCard } from './FeatureCard.ts';
import { FeatureOperate } from './FeatureOperate.ts';
import { TipsAllBombCard } from './tips/groups.ts';
import { TipsCard } from './TipsCard.ts';
import { TipsOperate } from './TipsOperate.ts';

const ONE_WILD = [9, 0];
const TWO_WILDS = [9, 10];

test('separates wild cards from natural ones', () => {
  const one = new FeatureCard([91, 93, 41], 9, 0);
  expect([one.wildCount, one.wild.sky.count, one.noWildFig, one.isSingleWild(), one.isNormalWild()]).toEqual([
    2,
    2,
    [4],
    true,
    true,
  ]);
  expect([one.getBigWild(), one.getMoreBigWildSameCat(2)]).toEqual([9, 9]);
  expect([one.wild.sumCount, one.wild.figFlitter]).toEqual([2, [9]]);
  const two = new FeatureCard([91, 102, 33], 9, 10);
  expect([two.isSingleWild(), two.isNormalWild(), two.getBigWild(), two.getMoreBigWildSameCat(2)]).toEqual([
    false,
    false,
    10,
    0,
  ]);
  expect([two.getMoreBigWild(2), two.getMoreBigWild(3)]).toEqual([10, 0]);
  expect(new FeatureCard([102, 103], 9, 10).getBigWild()).toBe(10);
  expect(new FeatureCard([160, 170], 9, 10).getJokerNumber()).toBe(2);
  expect(new FeatureCard([], 9, 10).getBigWild()).toBe(10);
  expect([one.values, one.noWildCards, one.cache.get(9)]).toEqual([
    [9, 9, 4],
    [4],
    { figV: 9, count: 2, cardV: [91, 93], isWild: true, wildType: 'sky' },
  ]);
});

test.each([
  ['5 5 5 9', ONE_WILD, 41010051],
  ['5 5 5 5', ONE_WILD, 41010054],
  ['9 9 9 9', ONE_WILD, 41010093],
  ['5 5 5 5 9', ONE_WILD, 5010051],
  ['5 5 9 10 10', TWO_WILDS, 41050051],
  ['5 5 5 5', TWO_WILDS, 41040054],
  ['9 9 10 10', TWO_WILDS, 41040102],
  ['9 9 9 9', TWO_WILDS, 41040093],
  ['16 9 9 9', ONE_WILD, 4010091],
  ['16 9 9 10', TWO_WILDS, 4010101],
  ['5 5 6 6', ONE_WILD, 0],
  ['9 10', TWO_WILDS, 0],
  ['5 9', ONE_WILD, 2010051],
  ['16 9', ONE_WILD, 0],
  ['9 9 10', TWO_WILDS, 0],
  ['5 5 5 5 9 10', TWO_WILDS, 41060051],
  ['11 12 13 14 9', ONE_WILD, 21050101],
  ['3 4 5 6 9', ONE_WILD, 21050031],
  ['3 3 3 4 4 4 5 5 5 6 6 6', ONE_WILD, 23040034],
  // Each card counts once, and a run starts at the three.
  ['12 12 12 12 13 13 13 13 14 5 5 6 6 9 9', ONE_WILD, 0],
  ['12 12 12 3 3 4 4 5 5 6 6 7 7 10 10', ONE_WILD, 0],
  ['15 15 15 15 16 17 9 10', TWO_WILDS, 0],
  ['9 9 9 10 10 10 15 16', TWO_WILDS, 24020091],
  ['9 9 10 10 10 10 15 16', TWO_WILDS, 0],
  ['', ONE_WILD, 0],
])('%s with the wild figures %j is worth %i', (cards, wild, value) => {
  expect(FeatureOperate.getCardsFeature(hand(cards), 0, wild)).toBe(value);
});

test.each([
  ['5 5 5 9', 3, 41010051],
  ['3 4 5 6 7', 41, 0],
  ['16 17', 1, 51010004],
  ['3 3 3 4 4 4 5 5 5 6 6 6', 24, 24030034],
  ['3 3 3 4 4 4 5 5 5 6 6 9', 24, 24030041],
])('%s after a play of type %i is worth %i', (cards, type, value) => {
  expect(FeatureOperate.getCardsFeature(hand(cards), type, ONE_WILD)).toBe(value);
});

test('gives two jokers no value as a hint, but four of a kind', () => {
  expect(FeatureOperate.getTzzForTips(hand('16 17'), 0, ONE_WILD)).toBe(0);
  expect(FeatureOperate.getTzzForTips(hand('9 9 9 9'), 0, ONE_WILD)).toBe(41010093);
});

test.each([
  ['the joker pair over twelve cards', 51010004, 41120051, 1],
  ['twelve cards over the joker pair', 41120051, 51010004, -1],
  ['the joker pair over itself', 51010004, 51010004, -1],
  ['any play over none', 1010034, 0, 1],
  ['none over any play', 0, 1010034, -1],
  ['natural fives over completed aces', 41010054, 41010141, 1],
  ['four wild cards over natural twos', 41010093, 41010154, 1],
  ['five cards over four wild ones', 41050031, 41040093, 1],
  ['both wild kinds over themselves', 41040102, 41040102, 1],
  ['natural kings over both wild kinds', 41040134, 41040102, -1],
  ['a pair with a wild card over the same pair', 2010051, 2010054, -1],
  ['a straight of five over one of six', 21050034, 21060034, 0],
  ['a pair over a trio', 2010034, 3010034, 0],
  ['a bomb over a straight', 41010034, 21050034, 1],
  ['a straight over a bomb', 21050034, 41010034, -1],
])('compares %s', (_, mine, last, answer) => expect(FeatureOperate.compareTZZ(mine, last)).toBe(answer));

test.each([
  ['5 5 5 9 9', 0, 0, []],
  ['5 5 5 5', 0, 0, []],
  ['5 5 5 9', 4, 0, [41010051]],
  ['16 9 9 9', 4, 4010141, [-1]],
  ['16 9 9 9', 3, 4010141, []],
])('finds the readings of %s after type %i', (cards, type, last, values) => {
  expect(FeatureOperate.moreTypeSelect(hand(cards), type, last, ONE_WILD)).toEqual(values);
});

const listed = (entries: readonly HintEntry[]): string[] => entries.map(([cards]) => figures(cards));

describe('groups for hints', () => {
  test('uses a natural four only as a bomb', () => {
    const centre = new TipsCard(hand('8 8 8 8'), 9, 0);
    expect([1, 2, 3].flatMap((size) => centre.getSameCardsThree(0, size, true))).toEqual([]);
    expect(centre.getSameCardsThree(0, 4)).toEqual([[hand('8 8 8 8'), 41010084]]);
  });

  test('uses the lower wild figure first', () => {
    const centre = new TipsCard(hand('9 5 5 11'), 5, 11);
    expect(listed(centre.getCombinationWithWildNew(0, 3))).toEqual(['5 5 9']);
  });

  test('mixes wild cards of both kinds only in bombs', () => {
    const centre = new TipsCard(hand('5 5 11 11 11'), 5, 11);
    expect([2, 3].flatMap((size) => centre.getCombinationOnlyWildNew(0, size))).toEqual([]);
    const bombs = centre.getCombinationOnlyWildNew(0, 4);
    expect(bombs.length).toBeGreaterThan(0);
    expect(bombs.every(([, tzz]) => tzz === 41040112)).toBe(true);
  });

  test('sorts bombs from the weakest to the strongest', () => {
    const centre = new TipsCard(hand('7 7 7 7 9'), ...TWO_WILDS);
    const finder = new TipsAllBombCard(centre);
    expect(finder.getAllBomb(finder.getAllBombOfFour(0), 0).map(([, tzz]) => tzz)).toEqual([41040074, 41050071]);
  });
});

const hints = (cards: string, last: number, wild = [14, 0]): string[] =>
  listed(TipsOperate.getCardsTips(hand(cards), last, last === 0, wild));

test.each([
  ['a whole pair when leading', '3 3 8', 0, ['8', '3 3']],
  ['two jokers, but not as singles', '5 9 16 17 7 7', 0, ['5', '9', '7 7', '16 17']],
  ['natural pairs, pairs with wild cards, then the joker pair', '7 7 8 14 16 17', 2010054, ['7 7', '8 14', '16 17']],
  ['wild pairs from the highest', '7 7 9 9 8 11 14', 2010054, ['7 7', '9 9', '11 14', '8 14']],
  ['an ace from a pair', '5 12 12', 1010114, ['12']],
  ['a pair from a trio', '8 8 8 4', 2010054, ['8 8']],
  ['four wild cards', '14 14 14 14', 0, ['14 14', '14 14 14', '14 14 14 14']],
  ['a wild bomb before a wild four with two', '6 6 6 7 8 14', 8010034, ['6 6 6 14', '6 6 6 14 7 8']],
  ['nothing beats the last play', '3 4 6', 2010054, []],
  ['nothing beats the joker pair', '5 5 5 5 14', 51010004, []],
  ['a pair straight up to the ace', '11 11 12 12 13 13 3', 22030094, ['11 11 12 12 13 13']],
  ['a wild card in a pair straight', '4 4 5 6 6 14', 22030034, ['4 4 5 14 6 6']],
  ['no straight past the ace', '10 11 12 13 3 15', 21060094, []],
])('hints: %s', (_, cards, last, plays) => expect(hints(cards, last)).toEqual(plays));

test('finds a pair of one kind among wild cards of both kinds', () => {
  expect(hints('14 14 10', 2010134, [14, 10])).toEqual(['14 14']);
});

test('adds lone cards to a trio before cards of pairs', () => {
  const trios = (cards: string): string[] => hints(cards, 0).filter((play) => play.startsWith('3 3 3 '));
  expect(trios('3 3 3 8 9 9')).toContain('3 3 3 8');
  expect(trios('3 3 3 8 9 9')).not.toContain('3 3 3 9');
  expect(trios('3 3 3 9 9')).toContain('3 3 3 9');
});

test.each([
  ['all cards when leading', '3 3 3 4 4 4 5 6', 0, '3 3 3 4 4 4 5 6'],
  ['all cards that are one play', '3 14 14 14 14', 0, '3 14 14 14 14'],
  ['the lowest pair', '7 7 9 9', 2010054, '7 7'],
  ['the longest play', '7 7 9 9 9 9', 2010054, '9 9 9 9'],
  ['the joker pair', '7 7 16 17', 2010054, '16 17'],
])('a drag raises %s', (_, cards, last, play) => {
  const plays = TipsOperate.getCards(hand(cards), last, last === 0, [14, 0]);
  expect(figures(TipsOperate.getFinalPoker(plays, last))).toBe(play);
});

test('describes the cards of a hint request', () => {
  const centre = new TipsCard(hand('5 5 8 9 9 10'), ...TWO_WILDS);
  const [five, other, eight] = centre.cards as [number, number, number];
  expect([centre.wildCount, centre.wildNum, centre.getAllFigFilter()]).toEqual([3, 9, [5, 8, 9, 10]]);
  expect(centre.wild).toMatchObject({ sky: { num: 9, count: 2 }, floor: { num: 10, count: 1 }, sumCount: 3 });
  expect([centre.wild.fig, centre.wild.figFilter]).toEqual([
    [9, 9, 10],
    [9, 10],
  ]);
  expect([centre.noWildInfo.fig, centre.valueCards[5]]).toEqual([
    [5, 5, 8],
    [five, other],
  ]);
  expect([9, 10, 5].map((figure) => centre.checkIsWild(figure).wildType)).toEqual(['sky', 'floor', '']);
  expect(centre.parseTzzSingle(23020071)).toEqual({ pokerType: 23, count: 2, cardv: 7 });
  expect(centre.getRemainCards([five, eight], [[[eight], 1010084]])).toEqual([five]);
  expect(centre.getSameCard(centre.cards, 0, 2).map(([cards]) => cards)).toContainEqual([five, other]);
  // Each of the two fives, and the eight, with one of three wild cards.
  expect(centre.getCombinationWithWild(0, 2)).toHaveLength(9);
  expect([centre.findValueInCards(centre.cards, 8), centre.findValueInCards(centre.cards, 3)]).toEqual([2, 3]);
  const free = [1, 2, 3, 4].map(() => centre.getSurplusBigCardV(8));
  expect(new Set(free).size).toBe(4);
  expect([free.includes(eight), free[3], centre.getSurplusBigCardV(3)]).toEqual([false, undefined, undefined]);
});
