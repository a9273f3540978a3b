import { expect, test } from 'vitest';
import { GamePattern, type CardCode } from '#protocol/cards.ts';
import { seatsOf } from './deal.ts';
import { figureOf } from './figures.ts';
import { Hand, type Act, type Seat } from './hand.ts';
import * as mind from './mind.ts';
import { BROKE, NOBODY } from './multiple.ts';

const DEALS = 40;
const HABIT: mind.Temper = { ...mind.CALM, insight: 0 };

type Look = (hand: Hand, seat: Seat, act: Act) => void;

/** Whether the landlord wins. */
function play(pattern: number, seed: string, temperOf: (isLandlord: boolean) => mind.Temper, look?: Look): boolean {
  const purses = Array.from({ length: seatsOf(pattern) }, () => 1_000_000);
  const hand = new Hand({ pattern, seed, bet: 1, baseMultiple: 1, fee: 0, cap: 0, purses });
  const { state } = hand;
  while (state.stage !== 'over') {
    const seat: Seat = hand.acting[0] ?? NOBODY;
    const temper = state.stage === 'play' ? temperOf(seat === state.landlord) : HABIT;
    const act: Act = seat === NOBODY ? { kind: 'dealt' } : mind.decide(hand, seat, temper);
    look?.(hand, seat, act);
    hand.apply({ seat, act });
  }
  return state.hands[state.landlord]!.length === 0;
}

test.each([
  ['classic', GamePattern.CLASSIC],
  ['four players', GamePattern.FOUR],
  ['continuous bombs', GamePattern.CONTINUE_BOMB],
])('%s: bots that simulate hands win more with the same cards, alone and with a partner', (_, pattern) => {
  const wins = (thinks: 'landlord' | 'peasants'): number =>
    Array.from({ length: DEALS }, (__, seed) =>
      play(pattern, `deal ${seed}`, (isLandlord) => (isLandlord === (thinks === 'landlord') ? mind.CALM : HABIT)),
    ).filter(Boolean).length;
  expect(wins('landlord') - wins('peasants')).toBeGreaterThan(DEALS / 10);
});

test("leads the highest singles against the landlord's last card if the landlord plays next", () => {
  const led: [figure: number, highest: number][] = [];
  for (let seed = 0; seed < 8 * DEALS; seed++) {
    play(
      GamePattern.CLASSIC,
      `deal ${seed}`,
      () => HABIT,
      ({ state }, seat, act) => {
        if (act.kind !== 'play' || act.cards.length !== 1 || state.toBeat) return;
        if ((seat + 1) % 3 !== state.landlord || state.hands[state.landlord]!.length !== 1) return;
        const [own, others] = [
          state.hands[seat]!,
          state.hands.flatMap((cards, other) => (other === seat ? [] : cards)),
        ];
        led.push([
          figureOf(act.cards[0]!),
          Math.min(...[own, others].map((cards) => Math.max(...cards.map(figureOf)))),
        ]);
      },
    );
  }
  expect(led.length).toBeGreaterThan(5);
  expect(led.filter(([figure, highest]) => figure < highest)).toEqual([]);
});

interface Position {
  pattern: GamePattern;
  /** In playing order, the landlord first. */
  hands: CardCode[][];
  /** By default the last seat. */
  turn?: Seat;
  /** Bottom cards that the landlord still holds. */
  open?: CardCode[];
  by: Seat;
  /** The play to beat; if empty, the player leads. */
  beaten: CardCode[];
  played?: number[];
}

const handOf = (pattern: GamePattern): Hand =>
  new Hand({ pattern, seed: 'end', bet: 1, baseMultiple: 1, fee: 0, cap: 0, purses: [1e6, 1e6, 1e6] });

/** What the bot whose turn it is does. */
function answerTo(position: Position, temper = mind.CALM): Act {
  const { pattern, hands, turn = 2, open = [], by, beaten, played = [8, 6, 3] } = position;
  const hand = handOf(pattern);
  const toBeat = beaten.length > 0 ? { seat: by, cards: beaten, tzz: hand.rules.getFeature([...beaten]) } : null;
  const wild = pattern === GamePattern.WILD ? [12, 0] : [0, 0];
  Object.assign(hand.state, { stage: 'play', landlord: 0, turn, played, hands, bottom: open, wild, toBeat });
  return mind.decide(hand, turn, temper);
}

const BOMB_AND_LOW = [71, 72, 73, 74, 31, 41, 51];

test.each<[string, Omit<Position, 'pattern' | 'by'>]>([
  ['a two that one joker beats', { hands: [[91], [170, 61], BOMB_AND_LOW], beaten: [151] }],
  ['a king, and the last card is known', { hands: [[91], [151, 61], BOMB_AND_LOW], open: [91], beaten: [131] }],
])("does not bomb the partner to stop the landlord's last card: %s", (_, end) => {
  expect(answerTo({ ...end, pattern: GamePattern.CLASSIC, by: 1 })).toMatchObject({ cards: [] });
});

test("breaks up a pair of twos to stop the landlord's last card, also with wild cards", () => {
  const hands = [[111], [61, 62, 81], [151, 152, 91, 31]];
  expect(answerTo({ pattern: GamePattern.WILD, hands, by: 0, beaten: [71] })).toMatchObject({ cards: [152] });
});

test('wastes no two on the last card of a player who has given up', () => {
  const hand = handOf(GamePattern.BLOOD);
  const hands = [[31, 82, 151], [42], [61, 71, 91, 101]];
  Object.assign(hand.state, { stage: 'play', turn: 0, hands, places: [0, BROKE, 0] });
  expect(mind.decide(hand, 0, mind.CALM)).toMatchObject({ cards: [31] });
});

test("breaks up no bomb at the landlord's first play to avoid a spring", () => {
  const hands = [
    [41, 42, 51, 61, 81, 82, 92, 101, 102, 112, 122, 132, 142, 151],
    [43, 44, 53, 62, 63, 83, 93, 103, 113, 123, 133, 143, 152, 160],
    [52, 54, 71, 72, 73, 74, 91, 111, 131],
  ];
  const position = { pattern: GamePattern.CLASSIC, hands, by: 0, beaten: [31, 32, 33], played: [1, 0, 0] };
  expect(answerTo(position, HABIT)).toMatchObject({ cards: [] });
});

const FIGURES = '3456789TJQKA2xX';

/** Cards of these figures, of any suit. */
const cardsOf = (figures: string): CardCode[] =>
  figures
    .split('')
    .map((figure, at) => 10 * (FIGURES.indexOf(figure) + 3) + ('xX'.includes(figure) ? 0 : (at % 4) + 1));

interface Moment {
  /** The cards of the landlord, the next player and the previous one. */
  hands: [string, string, string];
  turn: Seat;
  by?: Seat;
  beaten?: string;
  played?: number[];
}

function answerOf({ hands, turn, by = 0, beaten = '', played = [5, 4, 3] }: Moment): string {
  const position = {
    pattern: GamePattern.CLASSIC,
    hands: hands.map(cardsOf),
    turn,
    by,
    beaten: cardsOf(beaten),
    played,
  };
  const act = answerTo(position, { ...mind.CALM, insight: 150 });
  const figures = act.kind === 'play' ? act.cards.map(figureOf).sort((a, b) => a - b) : [];
  return figures.map((figure) => FIGURES[figure - 3]).join('');
}

test.each<[never: string, moment: Moment, does: string]>([
  [
    "beats the partner's king with an ace after the landlord has passed",
    { hands: ['3467899TAX', '5677889JQKAx', '344667TTTJJJKKA9'], turn: 1, by: 2, beaten: 'K' },
    '',
  ],
  [
    'beats the straight of a partner with two cards left',
    { hands: ['366799Qx', '334456789TX', '22'], turn: 1, by: 2, beaten: '3456789' },
    '',
  ],
  ['withholds a low lead from a partner with one card', { hands: ['K', '33344568899JJK', '8'], turn: 1 }, '3'],
  [
    'lets the landlord win with a pair',
    { hands: ['QQ', 'TJQ2xX', '335689TTJQKKA'], turn: 2, by: 1, beaten: '99' },
    'KK',
  ],
  [
    'lets the landlord keep the lead while a loose pair can take it',
    { hands: ['35788TJKKAA2X', '35667889JJKA2x', '33446677789TTTJQ'], turn: 2, beaten: '55' },
    '66',
  ],
  [
    "leads an ace against an opponent's last card while it has pairs",
    { hands: ['2', '667789TJQx', '3358KA'], turn: 2 },
    '33',
  ],
  [
    'passes if an opponent would lead the last card next',
    { hands: ['4JJK', '3355667A', 'Q'], turn: 0, by: 2, beaten: '9' },
    'K',
  ],
  [
    'delays a hand that it can win at once',
    { hands: ['3344QQQKKKxX', '33445566778AA2', '5667788899TJ22'], turn: 0, by: 1, beaten: '2' },
    'xX',
  ],
  [
    'plays the big joker while it has the little one',
    { hands: ['7JJJ', 'K', '33366789TQKxX'], turn: 2, beaten: '2' },
    'x',
  ],
  [
    'wastes a two beside a trio',
    {
      hands: ['33445555677889', '45677899JJJQQQQKAA22xX', '3344789TTTJKKKAA2'],
      turn: 2,
      beaten: '6668',
      played: [1, 0, 0],
    },
    '4KKK',
  ],
])('a bot never %s', (_, moment, does) => {
  expect(answerOf(moment)).toBe(does);
});

test('never calls without a high card, and always does with both jokers', () => {
  const calls = (figures: string): boolean => {
    const hand = handOf(GamePattern.CLASSIC);
    Object.assign(hand.state, { stage: 'bid', turn: 0, hands: [cardsOf(figures), [], []] });
    const act = mind.decide(hand, 0, mind.CALM);
    return act.kind === 'bid' && act.yes;
  };
  expect(['33446677789TTTJQQ', '334456779TTTJKKKA'].map(calls)).toEqual([false, false]);
  expect(['3455689JJQKAA22xX', '4467788TTTJJQA2xX'].map(calls)).toEqual([true, true]);
});
