// Numbers with a meaning of their own, by which client and server call the same things.

/** The code of an answer that the web API is content with. */
export const SUCCESS = 200;
/** The login of whoever called has ended. */
export const NO_SESSION = 401;

/** What a number of goods counts, where it comes with a kind; also the kinds of things to wear. */
export const GoodKind = {
  Border: 1,
  Clock: 2,
  Bubble: 3,
  /** A thing of the bag: its item follows. */
  Item: 4,
  Hero: 5,
  HeroCombination: 6,
  PokerFace: 7,
} as const;
export type GoodKind = (typeof GoodKind)[keyof typeof GoodKind];

/** Where the player is: `game.SCENE`. */
export const Scene = { Login: -1, Lobby: 0, Room: 1, Rankings: 6, Farm: 7 } as const;

/**
 * What waits for a player at a table when he logs in: `state` of `S2C_ROOM_ID`. `Ended`: only the end of his last hand.
 * `Nowhere`: nothing, and results of a hand are ignored.
 */
export const RoomState = { None: 0, Running: 1, Ended: 2, Nowhere: 3 } as const;

/** Computer players at the tables; the accounts of players count up from far below. */
export const FIRST_COMPANY = 2_000_000_000;

/** Hands that an invited player has to play before his friend is rewarded. */
export const HANDS_OF_INVITED = 3;

/** What is said at a table: the type of a message of the chat. Above `Expression` it is the number of a hero's pack. */
export const ChatKind = { Phrase: 1, Voice: 3, Prop: 4, HeroLine: 5, Expression: 100 } as const;

/** What may come after a hand for a video, a share or a payment: the type of `S2C_ADD_REWARD`. */
export const HandReward = {
  /** Leads on to the next hand. */
  Beans: 1,
  LostStar: 2,
  WinDoubled: 3,
  LostBeans: 4,
  FullWin: 5,
  TitlePrizes: 6,
  LostTitle: 7,
  LostBeansAndTitle: 8,
} as const;

/**
 * Pushes that the server may send again have numbers below 0. What belongs together has the same number of whole groups;
 * in there they fall, so that whoever has heard one has heard all before it.
 */
export const PUSH_GROUP = 100;

/** What the button of a result offers. */
export const HandOffer = {
  Counter: 1,
  LostBeans: 2,
  BottomCards: 3,
  WinDouble: 4,
  FullWin: 5,
  Draw: 6,
} as const;

/** What the result's own button offers, too: whoever has got it is not offered it again. */
export const isResultOffer = (type: number): boolean =>
  type >= HandReward.LostStar && type !== HandReward.TitlePrizes && type !== HandReward.LostTitle;
