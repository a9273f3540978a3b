import { expect, test } from 'vitest';
import { figures, hand } from '#bench/rules/hand.ts';
import type { FinderEntry } from '../mon/TipsFeature.ts';
import { TrioStraightPair } from './VazFeature.ts';
import { VazOperate } from './VazOperate.ts';
import { VazTipsFeature } from './VazTipsFeature.ts';
import { VazTipsOperate } from './VazTipsOperate.ts';

const operate = new VazOperate({ gamePattern: 1 });
const finders = new VazTipsFeature(operate);
const hints = new VazTipsOperate(operate, finders);
const friendRoom = { gamePattern: 10, gametype: 100, readRoomObj: { noTrioSingle: 1, noFourTwoPair: 1 } };
const listed = (entries: readonly FinderEntry[]): string[] => entries.map(({ cards }) => figures(cards));

test.each([
  ['3', 1010034],
  ['17', 1010174],
  ['15 15', 2010154],
  ['17 16', 51010004],
  ['5 5 5', 3010054],
  ['3 3 3 5', 4010034],
  ['3 3 3 5 5', 5010034],
  ['3 3 3 5 6', 0],
  ['3 3 3 16 17', 0],
  ['15 15 15 15', 41010154],
  ['3 3 3 3 5 5', 8010034],
  ['3 3 3 3 16 17', 8010034],
  ['3 3 3 3 5 5 6 6', 9010034],
  ['3 3 3 3 4 4 4 4', 9010044],
  ['7 3 5 4 6', 21050034],
  ['10 11 12 13 14', 21050104],
  ['11 12 13 14 15', 0],
  ['3 4 5 6 16', 0],
  ['3 3 4 4 5 5', 22030034],
  ['3 3 4 4 5 6', 0],
  ['12 12 13 13 14 14', 22030124],
  ['12 12 13 13 14 14 15 15', 0],
  ['3 3 3 4 4 4', 23020034],
  ['3 3 3 4 4 4 5 6', 24020034],
  ['3 3 3 4 4 4 16 17', 24020034],
  ['14 14 14 15 15 15 3 4', 0],
  ['14 14 14 15 15 15 3 3 4 4', 25020144],
  ['4 4 4 5 5 5 3 3 3 3', 25020034],
])('%s is worth %i', (cards, value) => expect(operate.getFeature(hand(cards))).toBe(value));

test('refuses wings that a friend room forbids', () => {
  const friends = new VazOperate(friendRoom);
  expect(friends.getFeature(hand('3 3 3 5'))).toBe(0);
  expect(friends.getFeature(hand('3 3 3 5 5'))).toBe(5010034);
  expect(friends.getFeature(hand('3 3 3 3 4 4 4 4'))).toBe(0);
  expect(new VazTipsFeature(friends).getAllTrioWithSingleEx(hand('3 3 3 5 6'), 0)[0]).toEqual([]);
  expect(new VazOperate({ ...friendRoom, gametype: 10 }).getFeature(hand('3 3 3 5'))).toBe(4010034);
});

test.each([
  [21050034, 0, 1],
  [51010004, 41010154, 1],
  [41010034, 51010004, -1],
  [41010034, 2010154, 1],
  [2010154, 1010034, 0],
  [21060034, 21050034, 0],
  [2010054, 2010054, -1],
  [2010064, 2010054, 1],
])('compares %i with %i: %i', (mine, last, answer) => expect(operate.compareTZZ(mine, last)).toBe(answer));

test('compares plays by their cards', () => {
  expect(operate.compareCards(hand('5 5'), hand('3 4'))).toBe(-100);
  expect(operate.compareCards(hand('5 5'), null)).toBe(1);
  expect(operate.compareCards(hand('5 6'))).toBe(0);
});

test('sorts the list when it looks for planes with pairs', () => {
  const cards = hand('7 7 4 4 4 5 5 5 3 3');
  TrioStraightPair.isTrioStraightPair(cards);
  expect(figures(cards)).toBe('3 3 4 4 4 5 5 5 7 7');
});

const HAND = hand('3 3 5 7 7 7 9 9 9 9 16 17');

test('finds plays without breaking up larger groups', () => {
  const [singles, plain] = finders.getAllSingle(HAND, 0);
  expect([listed(singles), figures(plain)]).toEqual([['5', '3', '7'], '5']);
  expect(finders.getAllSingleEx(HAND, 0)[0].map(({ cards }) => cards)).toEqual([51, 31, 71]);
  expect(listed(finders.getAllTrio(HAND, 0)[0])).toEqual(['7 7 7', '9 9 9']);
  expect(listed(finders.getAllTrio(HAND, 0, true)[0])).toEqual(['7 7 7']);
  expect(listed(finders.getAllOnePair(HAND, 0)[0])).toEqual(['3 3', '7 7']);
  expect(listed(finders.getAllOnePair(HAND, 0, true)[0])).toEqual(['3 3']);
  expect(listed(finders.getBombAndJokerPair(HAND, 41010084)[0])).toEqual(['9 9 9 9', '16 17']);
  expect(listed(finders.getBombAndJokerPair(HAND, 41010104)[0])).toEqual(['16 17']);
  expect(listed(finders.getAllSingle(hand('4 17'), 0)[0])).toEqual(['4', '17']);
  expect(listed(finders.getAllTrioWithPairEx(hand('3 3 3 4 4 4'), 0)[0])).toEqual(['3 3 3 4 4', '4 4 4 3 3']);
  expect(listed(finders.getAllTrioWithPairEx(hand('3 3 3 5 5 5 7 7'), 0)[0])).toEqual(['3 3 3 7 7', '5 5 5 7 7']);
  expect(finders.getAllTrioWithPairEx(hand('3 3 3 5 6'), 0)[0]).toEqual([]);
});

const offered = (cards: string, last: number): string[] =>
  hints.getHintCardsType(hand(cards), last, last === 0).map(([play]) => figures(play));

test.each([
  ['an empty hand', '', 0, []],
  ['low cards first, groups whole', '3 8 8 11', 0, ['3', '8 8', '11']],
  ['first what leaves the fewest other plays', '4 4 4 5 9', 0, ['4 4 4 5', '4 4 4 9', '5', '9', '4 4 4']],
  ['long plays before short ones', '3 4 5 6 7 15', 0, ['3 4 5 6 7', '3', '4', '5', '6', '7', '15']],
  [
    'no bomb as wings',
    '3 3 3 4 4 4 9 9 9 9 12',
    0,
    ['3 3 3 4 4 4', '3 3 3 12', '3 3 3', '4 4 4 12', '4 4 4', '12', '9 9 9 9', '9 9 9 9 12 3', '9 9 9 9 3 3 4 4'],
  ],
  ['a bomb before its cards with others', '3 9 9 9 9 11 11', 0, ['3', '11 11', '9 9 9 9', '9 9 9 9 3 11']],
  ['all cards at once when they are one play', '3 3 3 4 4 4 5 6', 0, ['3 3 3 4 4 4 5 6']],
  [
    'two bombs as one play',
    '4 4 4 4 5 5 5 5 12',
    0,
    ['12', '4 4 4 4', '5 5 5 5', '4 4 4 4 12 5', '5 5 5 5 12 4', '4 4 4 4 5 5 5 5'],
  ],
  ['a pair over a pair, then the bomb', '7 7 9 9 9 9 3', 2010054, ['7 7', '9 9 9 9']],
  ['a pair from a trio', '8 8 8 3 4', 2010054, ['8 8']],
  ['a joker last', '6 6 8 17', 1010054, ['8', '6', '17']],
  ['twos and jokers as the last wings of a trio', '8 8 8 4 4 15 17', 4010074, ['8 8 8 4', '8 8 8 15', '8 8 8 17']],
  ['no two as a wing', '5 5 5 6 6 6 7 7 10 15', 24020034, ['5 5 5 6 6 6 10 7']],
  ['no longer straight', '4 5 6 7 8 9 14', 21050034, ['4 5 6 7 8', '5 6 7 8 9']],
  ['wings that the hand can spare', '5 5 5 6 6 6 7 7 10 11 16', 24020034, ['5 5 5 6 6 6 10 11']],
  ['wings that keep the type of the play', '4 4 4 5 5 5 6 6 6 3 3 3 8 8 8', 24030034, ['4 4 4 5 5 5 6 6 6 3 8 3']],
  ['no card of a bomb while another will do', '6 9 9 9 9 3', 1010054, ['6', '9 9 9 9']],
  ['a card of a bomb when no other will do', '5 6 7 8 8 8 8 9 3', 21050034, ['5 6 7 8 9', '8 8 8 8']],
  [
    'a card of a bomb when only a longer straight would spare it',
    '3 4 5 6 7 8 9 9 9 9',
    21050044,
    ['5 6 7 8 9', '9 9 9 9'],
  ],
  [
    'two bombs over a four with pairs once',
    '8 8 8 8 11 11 11 11 3',
    9010074,
    ['8 8 8 8 11 11 11 11', '8 8 8 8', '11 11 11 11'],
  ],
  ['nothing over the joker pair', '9 9 9 9 3', 51010004, []],
])('hints: %s', (_, cards, last, plays) => expect(offered(cards, last)).toEqual(plays));

test('raises the longest play for a drag, and the play that holds the card for a tap', () => {
  expect(figures(hints.getCards(hand('3 4 5 6 7 7'), 0, true)[0]![0])).toBe('3 4 5 6 7');
  expect(hints.wiseHintCards(hand('7 7 8 8 9 9 9 9'), 2010054).map(([play]) => figures(play))).toEqual(['7 7', '8 8']);
  expect(hints.wiseHintCards(hand('7 8 9'), 1010054)).toEqual([]);
});
