import { expect, test } from 'vitest';
import { GamePattern } from '#protocol/cards.ts';
import { rise, sink, type Grade } from './grades.ts';
import { Hand, type Act, type HandOptions, type Seat } from './hand.ts';
import type { House } from './house.ts';
import { NOBODY } from './multiple.ts';
import { recordOf, replay } from './record.ts';
import { settle } from './settle.ts';
import { PATTERNS, findFault, simulate } from './simulate.ts';
import { climb, fall, imprintsFor, needScore, titleRules } from './titles.ts';
import { bottomWorth } from './worth.ts';

/** `npm run fuzz` plays more. */
const HANDS = 200;

test.each(PATTERNS)('game %i: every hand ends and keeps all cards and money', (pattern) => {
  const faults = Array.from({ length: HANDS }, (_, seed) => findFault(pattern, String(seed)));
  expect(faults.filter(Boolean)).toEqual([]);
});

test.each(PATTERNS)('game %i: a replay from seed and moves gives the same hand', (pattern) => {
  const hand = simulate(pattern, 'again');
  const written = JSON.parse(JSON.stringify(recordOf(hand))) as ReturnType<typeof recordOf>;
  expect(replay(written).state).toEqual(hand.state);
});

const open = (options: Partial<HandOptions> = {}): Hand => {
  const purses = [10_000, 10_000, 10_000];
  const hand = new Hand({ pattern: 1, seed: 'x', bet: 10, baseMultiple: 1, fee: 0, cap: 0, purses, ...options });
  hand.apply({ seat: NOBODY, act: { kind: 'dealt' } });
  return hand;
};

/** Bids in turn: y calls or grabs, n refuses. */
const bidAll = (hand: Hand, answers: string): Seat[] =>
  answers.split('').map((answer) => {
    const { turn } = hand.state;
    hand.apply({ seat: turn, act: { kind: 'bid', yes: answer === 'y' } });
    return turn;
  });

test.each([
  ['the first calls, nobody grabs', 'ynn', [0, 1, 2], 0, 1],
  ['the caller may grab back', 'ynyy', [0, 1, 2, 0], 0, 4],
  ['the caller gives in', 'yyyn', [0, 1, 2, 0], 2, 4],
  ['a player who refused to call cannot grab', 'nyn', [0, 1, 2], 1, 1],
  ['the last one is not asked twice', 'nny', [0, 1, 2], 2, 1],
])('bidding: %s', (_, answers, asked, landlord, factor) => {
  const hand = open();
  const { first } = hand.state;
  expect(bidAll(hand, answers).map((seat) => (seat - first + 3) % 3)).toEqual(asked);
  expect(hand.state).toMatchObject({ stage: 'double', landlord: (landlord + first) % 3, factors: { bid: factor } });
  expect(hand.state.hands[hand.state.landlord]).toHaveLength(20);
});

test('deals again when nobody calls, and makes the first bidder the landlord the third time', () => {
  const hand = open();
  for (let deal = 1; deal < 3; deal++) {
    bidAll(hand, 'nnn');
    expect(hand.state).toMatchObject({ stage: 'deal', again: deal, bids: [-1, -1, -1] });
    hand.apply({ seat: NOBODY, act: { kind: 'dealt' } });
  }
  bidAll(hand, 'nnn');
  expect(hand.state).toMatchObject({ stage: 'double', landlord: hand.state.first });
});

test.each([
  ['two jokers', [160, 170, 31], 1, 4],
  ['a joker and a pair', [170, 31, 32], 2, 4],
  ['a straight flush', [31, 41, 51], 3, 4],
  ['three of a kind', [31, 32, 33], 4, 4],
  ['the big joker', [170, 31, 42], 5, 2],
  ['a pair', [31, 32, 42], 6, 2],
  ['the little joker', [160, 31, 42], 7, 2],
  ['a flush', [31, 41, 61], 8, 3],
  ['a straight', [121, 132, 141], 9, 3],
  ['king, ace and two', [131, 142, 151], 0, 1],
  ['nothing', [31, 52, 101], 0, 1],
])('bottom cards: %s', (_, cards, kind, factor) => expect(bottomWorth(cards)).toEqual({ kind, factor }));

test("reports the bottom cards' full multiplier where the room limits the stakes", () => {
  const house: House = {
    refuses: {} as never,
    isShort: false,
    isGathered: false,
    jokersBid: false,
    points: 0,
    first: 0,
    topMultiple: 16,
  };
  const hand = open({ house });
  hand.state.bottom = [170, 31, 32];
  bidAll(hand, 'yny');
  const told = hand.apply({ seat: hand.state.turn, act: { kind: 'bid', yes: true } })!.at(-1);
  expect(told).toMatchObject({ what: 'factor', bottomKind: 2, changes: [4, 4, 4], multiples: [16, 8, 8] });
});

/** A finished hand. The landlord has seat 0 and wins by default. `gained`: money received elsewhere during the hand. */
const settled = (
  purses: number[],
  { bomb = 1, cap = 0, fee = 0, doubling = [0, 0, 0], wins = true, gained = 0 } = {},
) => {
  const { state } = open({ purses, cap, fee });
  state.purses[0]! += gained;
  Object.assign(state, { stage: 'play', landlord: 0, doubling, hands: wins ? [[], [31], [41]] : [[31], [], [41]] });
  state.factors.bomb = bomb;
  return settle(state);
};

test.each([
  ['each peasant pays the landlord', settled([500, 500, 500]), [20, -10, -10]],
  ['the landlord pays both', settled([500, 500, 500], { wins: false }), [-20, 10, 10]],
  ['each player has an own doubling', settled([500, 500, 500], { doubling: [1, 0, 2] }), [100, -20, -80]],
  ['nobody pays more than they have', settled([500, 30, 500], { bomb: 8 }), [110, -30, -80]],
  ['nobody wins more than they brought', settled([50, 500, 500], { bomb: 8 }), [50, -25, -25]],
  ['money received during the hand wins nothing', settled([50, 500, 500], { bomb: 8, gained: 400 }), [50, -25, -25]],
  [
    'money received during the hand is not lost',
    settled([50, 500, 500], { bomb: 8, gained: 400, wins: false }),
    [-50, 25, 25],
  ],
  ['a player who brought nothing wins nothing', settled([0, 500, 500], { fee: 20, gained: 400 }), [0, 0, 0]],
  ['a poor landlord shares out all money', settled([51, 500, 500], { bomb: 8, wins: false }), [-51, 25, 26]],
  ['the room has a limit', settled([500, 500, 500], { bomb: 8, cap: 60 }), [60, -30, -30]],
  [
    'the room has a limit, and a peasant too little',
    settled([500, 40, 500], { bomb: 8, cap: 120, doubling: [0, 0, 1] }),
    [120, -40, -80],
  ],
  [
    'the other peasant pays what a poor one cannot',
    settled([300, 70, 500], { bomb: 16, doubling: [0, 0, 1] }),
    [300, -70, -230],
  ],
  ['the fee is paid first', settled([500, 30, 500], { bomb: 8, fee: 20 }), [90, -10, -80]],
])('settlement: %s', (_, { changes }, expected) => expect(changes).toEqual(expected));

test.each([
  ['a peasant is poor', settled([500, 30, 500], { bomb: 8 }), [50, 0, 0]],
  ['the landlord is poor', settled([50, 500, 500], { bomb: 8, wins: false }), [0, 55, 55]],
  ['the winner is poor', settled([50, 500, 500], { bomb: 8 }), [0, 0, 0]],
  ['the room has a limit', settled([500, 500, 500], { bomb: 8, cap: 60, wins: false }), [0, 0, 0]],
])('reports what the losers could not pay: %s', (_, { missing }, expected) => expect(missing).toEqual(expected));

test('accepts a play only in turn, with cards in the hand, and above the last one', () => {
  const hands = [
    [31, 32, 33, 34, 41, 42, 51, 61, 71, 81, 91, 101, 111, 121, 131, 141, 151],
    [43, 44, 52, 53, 62, 63, 72, 73, 82, 83, 92, 93, 102, 103, 112, 113, 160],
    [54, 64, 74, 84, 94, 104, 114, 122, 123, 124, 132, 133, 134, 142, 143, 144, 170],
  ];
  const hand = open({ cards: { hands, bottom: [152, 153, 154], wild: [0, 0], first: 0 } });
  bidAll(hand, 'ynn');
  for (const seat of [0, 1, 2]) hand.apply({ seat, act: { kind: 'double', level: 0 } });
  const before = structuredClone(hand.state);
  const refused: [Seat, Act][] = [
    [1, { kind: 'play', cards: [43] }],
    [0, { kind: 'play', cards: [] }],
    [0, { kind: 'play', cards: [170] }],
    [0, { kind: 'play', cards: [31, 31] }],
    [0, { kind: 'play', cards: [31, 41] }],
    [0, { kind: 'play', cards: [36] }],
    [0, { kind: 'bid', yes: true }],
    [0, { kind: 'double', level: 2 }],
    [0, { kind: 'giveUp' }],
  ];
  for (const [seat, act] of refused) expect([act, hand.apply({ seat, act })]).toEqual([act, null]);
  expect(hand.state).toEqual(before);
  expect(hand.apply({ seat: 0, act: { kind: 'play', cards: [51] } })).not.toBeNull();
  expect(hand.apply({ seat: 1, act: { kind: 'play', cards: [43] } })).toBeNull();
  expect(hand.apply({ seat: 1, act: { kind: 'play', cards: [62] } })).not.toBeNull();
});

test.each([
  ['the peasants never played', [[31], [42], [52]], [0, 0, 0], 0, 2],
  ['a peasant has played', [[31], [42], [52]], [1, 1, 0], 0, 1],
  ['the landlord played once', [[42], [31], [52]], [1, 3, 0], 1, 2],
  ['the landlord played twice', [[42], [31], [52]], [2, 3, 0], 1, 1],
])('spring: %s', (_, hands, played, last, factor) => {
  const hand = open();
  Object.assign(hand.state, { stage: 'play', landlord: 0, hands, played, turn: last });
  hand.apply({ seat: last, act: { kind: 'play', cards: [31] } });
  expect(hand.state).toMatchObject({ stage: 'over', factors: { spring: factor } });
});

test('an open hand multiplies once, during the deal or with the first lead', () => {
  const openSeat = (hand: Hand, seat: Seat) => hand.apply({ seat, act: { kind: 'open' } });
  const early = new Hand(open().options);
  expect([openSeat(early, 1), openSeat(early, 1), openSeat(early, 2)].map(Boolean)).toEqual([true, false, true]);
  expect(early.state).toMatchObject({ open: [false, true, true], factors: { open: 4 } });

  const late = open();
  bidAll(late, 'ynn');
  expect(openSeat(late, late.state.landlord)).toBeNull();
  for (const seat of [0, 1, 2]) late.apply({ seat, act: { kind: 'double', level: 0 } });
  const { landlord } = late.state;
  expect([openSeat(late, (landlord + 1) % 3), openSeat(late, landlord)].map(Boolean)).toEqual([false, true]);
  expect(openSeat(new Hand({ ...open().options, pattern: GamePattern.FOUR, purses: [1, 1, 1, 1] }), 0)).toBeNull();
});

test('blood game: a beaten play is paid at once, and a player without money buys some or gives up', () => {
  const hand = open({ pattern: GamePattern.BLOOD, bet: 100, purses: [50, 5_000, 5_000] });
  for (const seat of [0, 1, 2]) hand.apply({ seat, act: { kind: 'double', level: 0 } });
  hand.state.hands = [
    [31, 42, 52],
    [61, 72],
    [82, 83],
  ];
  hand.state.turn = 0;
  const play = (seat: Seat, ...cards: number[]) => hand.apply({ seat, act: { kind: 'play', cards } });
  play(0, 31);
  expect(play(1, 61)).toContainEqual({ what: 'paid', from: 0, to: 1, money: 50, tzz: 1010064 });
  expect(hand.state.broke).toBe(0);
  expect(play(2, 82)).toBeNull();
  expect(hand.apply({ seat: 1, act: { kind: 'giveUp' } })).toBeNull();
  hand.apply({ seat: 0, act: { kind: 'purse', money: 300 } });
  play(2, 82);
  expect(hand.state.purses).toEqual([300, 4_950, 5_100]);
  hand.apply({ seat: 0, act: { kind: 'play', cards: [] } });
  hand.apply({ seat: 1, act: { kind: 'play', cards: [] } });
  play(2, 83);
  // After a player has gone out, the next one leads.
  expect(hand.state).toMatchObject({ places: [0, 0, 1], turn: 0, toBeat: null });
  play(0, 42);
  play(1, 72);
  expect(hand.state).toMatchObject({ stage: 'over', places: [0, 2, 1] });
  // The loser's last 200 don't cover both places, so the other two share them. Both count as winners.
  expect(hand.state.settlement).toMatchObject({ purses: [0, 5_116, 5_234], wins: [false, true, true] });
});

test('blood game: the last player with money wins', () => {
  const hand = open({ pattern: GamePattern.BLOOD, bet: 100, purses: [5_000, 50, 50] });
  for (const seat of [0, 1, 2]) hand.apply({ seat, act: { kind: 'double', level: 0 } });
  Object.assign(hand.state, {
    hands: [
      [31, 82],
      [42, 61],
      [43, 71],
    ],
    turn: 1,
  });
  const play = (seat: Seat, card: number) => hand.apply({ seat, act: { kind: 'play', cards: [card] } });
  play(1, 61);
  play(2, 71);
  hand.apply({ seat: 1, act: { kind: 'giveUp' } });
  play(0, 82);
  hand.apply({ seat: 2, act: { kind: 'giveUp' } });
  expect(hand.state).toMatchObject({ stage: 'over', places: [1, 4, 4] });
  expect(hand.state.settlement).toMatchObject({ wins: [true, false, false], purses: [5_100, 0, 0] });
});

const grade = (text: string): Grade => {
  const [one, subGrade, star] = text.split(' ').map(Number) as [number, number, number];
  return { grade: one, subGrade, star };
};

test.each([
  ['1 2 2', '1 2 3', '1 2 1'],
  ['1 2 3', '1 1 1', '1 2 2'],
  ['1 1 3', '2 3 1', '1 1 2'],
  ['1 2 0', '1 2 1', '1 2 0'],
  ['1 1 0', '1 1 1', '1 2 2'],
  ['3 4 0', '3 4 1', '2 1 2'],
  ['6 1 5', '7 0 1', '6 1 4'],
  ['7 0 49', '8 0 50', '7 0 48'],
  ['8 0 50', '8 0 51', '7 0 49'],
  ['7 0 0', '7 0 1', '6 1 4'],
])('ranked grade %s: a win leads to %s, a loss to %s', (from, won, lost) => {
  expect([rise(grade(from), 1), sink(grade(from), 1)]).toEqual([grade(won), grade(lost)]);
});

test('grants the extra imprints that the rules promise for a multiple', () => {
  const bands = titleRules(1).mInfo!;
  for (let multiple = 3; multiple < 1000; multiple += 3) {
    const fitting = bands.filter(({ minMul, maxMul }) => multiple > minMul! && (maxMul === -1 || multiple < maxMul!));
    expect([multiple, fitting.reduce((sum, { imprint }) => sum + imprint!, 0)]).toEqual([
      multiple,
      imprintsFor(multiple),
    ]);
  }
  expect([36, 48, 96, 384].map(imprintsFor)).toEqual([0, 1, 2, 3]);
});

test('title score fills imprints, and a loss takes them back down to the protected titles', () => {
  const start = { level: 1, imprint: 0, score: needScore(1) - 5 };
  expect(climb(start, 10, 1)).toEqual({ to: { level: 2, imprint: 0, score: 5 }, imprints: 2 });
  expect(climb({ level: 39, imprint: 10, score: 0 }, 10_000, 3)).toMatchObject({
    to: { level: 39, imprint: 11, score: 0 },
  });
  expect(fall({ level: 5, imprint: 0, score: 1 })).toMatchObject({
    to: { level: 5, imprint: 0, score: 0 },
    lost: 1,
    kept: true,
  });
  expect(fall({ level: 25, imprint: 0, score: 0 })).toMatchObject({ to: { level: 24 }, imprints: 1, kept: false });
  expect(fall({ level: 25, imprint: 2, score: 0 })).toMatchObject({ to: { level: 25, imprint: 1 }, imprints: 1 });
});
