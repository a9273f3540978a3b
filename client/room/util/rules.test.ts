import { expect, test } from 'vitest';
import { hand } from '#bench/rules/hand.ts';
import { PATTERNS, findFault } from '#bench/rules/positions.ts';
import { AlgorithmEntrance } from './AlgorithmEntrance.ts';
import { rulesFor } from './rules.ts';

const { Algorithm } = AlgorithmEntrance;

test('gives a room the rules of its game', () => {
  const twoBombs = hand('7 7 7 7 8 8 8 8');
  const values = [6, 5, 7, 4, 99].map((gamePattern) => {
    AlgorithmEntrance.refreshEnter({ gamePattern, wildInfo: [3, 4] });
    return Algorithm.getFeature([...twoBombs]);
  });
  expect(values).toEqual([9010084, 0, 61020074, 9010084, 0]);
  expect(Algorithm.getAllHintCards(twoBombs, 0, true)).toEqual([]);
});

test('applies settings of the room that arrive later', () => {
  const room = { gamePattern: 10, gametype: 100, readRoomObj: { noTrioSingle: 0 }, wildInfo: [0, 0] };
  const rules = rulesFor(room);
  expect(rules.getFeature(hand('3 3 3 5'))).toBe(4010034);
  room.readRoomObj = { noTrioSingle: 1 };
  expect(rules.getFeature(hand('3 3 3 5'))).toBe(0);
  const wildRoom = { gamePattern: 2, wildInfo: [0, 0] };
  const wild = rulesFor(wildRoom);
  expect(wild.wiseHintCards(hand('5 9 4'), 2010034)).toEqual([]);
  wildRoom.wildInfo = [9, 0];
  expect(wild.wiseHintCards(hand('5 9 4'), 2010034)).toHaveLength(2);
});

test.each([1, 7])('game %i: hints at a plane with pairs that reaches the two', (gamePattern) => {
  const { getFeature, getAllHintCards } = rulesFor({ gamePattern, wildInfo: [0, 0] });
  const toBeat = getFeature(hand('10 10 10 11 11 11 3 3 4 4'));
  const hints = getAllHintCards(hand('3 3 4 13 13 14 14 14 15 15 15'), toBeat, false, [0, 0]);
  expect(hints.map(([cards]) => cards.length)).toContain(10);
});

test.each(PATTERNS)('gives impossible cards no value in game %i', (gamePattern) => {
  const { getFeature } = rulesFor({ gamePattern, wildInfo: [9, 0] });
  const tooMany = Array.from({ length: 34 }, (_, i) => 31 + i);
  const nonsense = [[], [31, 31, 31], [0], [25], [36, 46], [31.5], [-31], [Number.NaN], [181, 182], tooMany];
  expect(nonsense.map((cards) => getFeature(cards))).toEqual(nonsense.map(() => 0));
});

const seed = Math.trunc(Math.random() * 2 ** 32);

test(`values random cards as a second implementation does, and finds hints for every hand (seed ${seed})`, () => {
  expect(findFault(seed, 600)).toBeUndefined();
});
