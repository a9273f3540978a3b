// The properties of each card game, one row for each, for client, server and bots. How its cards are read and compared is in
// `rulesFor`, its tab in the lobby in `MODES`.

import { GamePattern } from './cards.ts';

export interface CardGame {
  /** Precedes the level in a room's name: "四人高级场". */
  name: string;
  /** The title above the list of its rooms. */
  title: string;
  /** Its page in the rules dialog. */
  rulesPage: number;
  /** The note on the table about which bomb beats which; empty: none. */
  bombs: string;
  cloth: 'jade' | 'sky' | 'coral' | 'plum';
  /** Width of the card counter, which also shows the bottom cards and the wild figures. */
  counterWidth: number;

  /** How its cards are read and compared. */
  rules: 'plain' | 'wild' | 'fourPlayers' | 'continuousBomb';
  deck: 'one' | 'two' | 'eight jokers';
  seats: 2 | 3 | 4;
  /** Number of bottom cards, which the landlord gets. */
  bottom: 3 | 8;
  /** Number of wild figures in a hand. */
  wild: 0 | 1 | 2;
  money: 'beans' | 'bloodCoins';
  /** One player plays against the others and gets the bottom cards. */
  hasLandlord: boolean;
  /** Players pay each other during the hand, and finish one after the other. */
  paysDuringHand: boolean;
  /** When a player may show the hand (明牌): while the cards are dealt, and with the first lead. */
  opens: { dealt: boolean; leading: boolean };
  /** Family and name of the message that ends a hand. All of them have the same fields. */
  end: readonly [family: 'happy' | 'ranking' | 'laizi' | 'four' | 'xl', message: string];

  /** Its number in quick-start requests; missing if the lobby has no rooms for it. */
  quick?: number;
  /** Milliseconds that the client needs to deal the cards, and to show the bottom cards and the wild figures. */
  dealTime: number;
  revealTime: number;
  /**
   * How good a hand has to be for a bot to call, to grab, and to double as the landlord or as a peasant. Bots call easily
   * and rarely grab: if the landlord always had the best hand, peasants would lose too often.
   */
  weights: { call: number; grab: number; doubles: readonly [asLandlord: number, asOther: number] };
}

const NEVER = { dealt: false, leading: false };

const PLAIN: CardGame = {
  name: '经典',
  title: '经典场',
  rulesPage: 0,
  bombs: '',
  cloth: 'jade',
  counterWidth: 620,
  rules: 'plain',
  deck: 'one',
  seats: 3,
  bottom: 3,
  wild: 0,
  money: 'beans',
  hasLandlord: true,
  paysDuringHand: false,
  opens: { dealt: true, leading: true },
  end: ['happy', 'S2C_END_HAPPY_GAME'],
  dealTime: 2_400,
  revealTime: 1_000,
  weights: { call: 1.8, grab: 4.6, doubles: [5.6, 4.3] },
};

const GAMES: Readonly<Record<GamePattern, CardGame>> = {
  [GamePattern.RANK]: {
    ...PLAIN,
    name: '排位赛',
    rulesPage: 5,
    cloth: 'sky',
    opens: { dealt: false, leading: true },
    end: ['ranking', 'S2C_END_RANKING_GAME'],
  },
  [GamePattern.CLASSIC]: { ...PLAIN, bombs: '王炸 >炸弹 >其他牌型', quick: 0 },
  [GamePattern.WILD]: {
    ...PLAIN,
    name: '癞子',
    title: '癞子场',
    rulesPage: 1,
    bombs: '王炸 >纯癞子炸 >硬炸 >软炸',
    cloth: 'sky',
    rules: 'wild',
    wild: 1,
    counterWidth: 680,
    end: ['laizi', 'S2C_END_LAIZI_GAME'],
    quick: 1,
    revealTime: 3_500,
    weights: { call: 3.1, grab: 5.7, doubles: [6.4, 5.5] },
  },
  [GamePattern.BLOOD]: {
    ...PLAIN,
    name: '血流',
    title: '血流场',
    rulesPage: 4,
    cloth: 'coral',
    money: 'bloodCoins',
    hasLandlord: false,
    paysDuringHand: true,
    counterWidth: 505,
    opens: NEVER,
    end: ['xl', 'S2C_END_XL_GAME'],
    quick: 3,
    // This game has no calls, so good hands are evenly spread over the players.
    weights: { ...PLAIN.weights, doubles: [4.6, 4.6] },
  },
  [GamePattern.WILD_SKYFLOOR]: {
    ...PLAIN,
    name: '天地癞子',
    title: '天地癞子',
    rulesPage: 2,
    bombs: '王炸 >十二软炸 >...>九软炸 >八癞子炸 >八软炸 > ... >\n五癞子炸 >四纯癞子炸 >四癞子炸 >四硬炸 >四软炸',
    cloth: 'sky',
    rules: 'wild',
    wild: 2,
    counterWidth: 715,
    opens: NEVER,
    end: ['laizi', 'S2C_END_LAIZI_GAME'],
    quick: 4,
    dealTime: 5_000,
    revealTime: 3_500,
    weights: { call: 4.3, grab: 7.2, doubles: [7.5, 6.8] },
  },
  [GamePattern.FOUR]: {
    ...PLAIN,
    name: '四人',
    title: '四人场',
    rulesPage: 3,
    bombs: '四王炸 >八炸 >七炸 >六炸 >五炸 >四炸',
    cloth: 'plum',
    rules: 'fourPlayers',
    deck: 'two',
    seats: 4,
    bottom: 8,
    counterWidth: 735,
    opens: NEVER,
    end: ['four', 'S2C_END_FOUR_GAME'],
    quick: 2,
    dealTime: 2_800,
    weights: { call: 4.2, grab: 8.8, doubles: [12.1, 8.7] },
  },
  [GamePattern.BREAK_THROUGH]: { ...PLAIN, rulesPage: 1, seats: 2, opens: { dealt: true, leading: false } },
  [GamePattern.CONTINUE_BOMB]: {
    ...PLAIN,
    name: '连炸',
    title: '连炸玩法',
    rulesPage: 7,
    bombs: '八王炸 > 七王炸 > 六王炸 > 五连炸 > 五王炸 >四连炸 >\n四王炸 > 三连炸 > 三王炸 > 二连炸 > 双王炸 > 炸弹',
    cloth: 'coral',
    rules: 'continuousBomb',
    deck: 'eight jokers',
    opens: { dealt: true, leading: false },
    quick: 5,
    weights: { call: 3.5, grab: 6.4, doubles: [8.4, 6.3] },
  },
  [GamePattern.FRIEND]: { ...PLAIN, rulesPage: 1 },
  [GamePattern.MATCH]: { ...PLAIN, rulesPage: 1 },
};

/** The game of a pattern; the plain game for unknown ones. */
export const gameOf = (pattern: number): CardGame => GAMES[pattern as GamePattern] ?? PLAIN;

export const isGame = (pattern: number): pattern is GamePattern => pattern in GAMES;

/** The games that have rooms in the lobby. */
export const LOBBY_GAMES: readonly GamePattern[] = Object.values(GamePattern).filter(
  (pattern) => GAMES[pattern].quick !== undefined,
);
