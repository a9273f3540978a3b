// Enums and codes that client and server share.

/** The web API's code for success. */
export const SUCCESS = 200;
/** The web API's code for a caller whose login has expired. */
export const NO_SESSION = 401;

/** The kinds of goods and of clothes. */
export const GoodKind = {
  Border: 1,
  Clock: 2,
  Bubble: 3,
  /** An item of the bag, given by a second number. */
  Item: 4,
  Hero: 5,
  HeroCombination: 6,
  PokerFace: 7,
} as const;
export type GoodKind = (typeof GoodKind)[keyof typeof GoodKind];

const SKIN_KINDS: readonly number[] = [GoodKind.Border, GoodKind.Clock, GoodKind.Bubble, GoodKind.PokerFace];
/** Whether goods of this kind are skins. */
export const isSkinKind = (kind = 0): boolean => SKIN_KINDS.includes(kind);

/** The values of `game.SCENE`. */
export const Scene = { Login: -1, Lobby: 0, Room: 1, Rankings: 6, Farm: 7 } as const;

/**
 * The `state` of `S2C_ROOM_ID` after a login: whether the player is at a table. `Ended`: the result of the last hand
 * follows. `Nowhere`: no table, and results of hands are ignored.
 */
export const RoomState = { None: 0, Running: 1, Ended: 2, Nowhere: 3 } as const;

/** Ids of bots begin here. Ids of players are much lower. */
export const FIRST_BOT = 2_000_000_000;

/** How many hands an invited player has to play until the friend who sent the invitation gets the reward. */
export const HANDS_OF_INVITED = 3;

/** The types of chat messages at a table. Types above `Expression` are the numbers of hero packs. */
export const ChatKind = { Phrase: 1, Voice: 3, Prop: 4, HeroLine: 5, Expression: 100 } as const;

/** The types of `S2C_ADD_REWARD`: rewards after a hand for a video, a share or a payment. */
export const HandReward = {
  /** Also begins the next hand. */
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
 * Pushes that the server may repeat after a reconnect have negative ids, so that the client can drop duplicates. Pushes that
 * belong together have ids from the same group of this size, in falling order: who got one also got those before it.
 */
export const PUSH_GROUP = 100;

/** What the button of a result panel offers. */
export const HandOffer = {
  Counter: 1,
  LostBeans: 2,
  BottomCards: 3,
  WinDouble: 4,
  FullWin: 5,
  Draw: 6,
} as const;

/** Offers of dialogs that the result's button makes, too. A player who took one doesn't get it again. */
export const isResultOffer = (type: number): boolean =>
  type >= HandReward.LostStar && type !== HandReward.TitlePrizes && type !== HandReward.LostTitle;

/** The `status` of a reward in the web API. `None`: not earned or bought yet. */
export const RewardStatus = { None: 0, Claimable: 1, Claimed: 2 } as const;

/** How a player stands to another farmer: `applyState`. */
export const ApplyState = { None: 0, Applied: 1, Friends: 2 } as const;

/** Today's gift between two friends: `giftState` for taking one, `giveState` for giving one. */
export const FriendGift = { None: 0, Open: 1, Done: 2 } as const;

/** The types of `S2C_FRIEND_PUSH_MESSAGE`. */
export const FriendPush = { Accepted: 1, Applied: 2, Ended: 3, Gift: 4, News: 5 } as const;

/** The types of `S2C_HELP_PUSH_MESSAGE`. */
export const HelpPush = { Asked: 1, Given: 2 } as const;

/** The leaderboards of the card game. */
export enum RankBoard {
  Beans = 1,
  Grades,
  Titles,
}

/** What the safe box does. `Buy`: a week in which winnings are stored automatically. */
export enum SafeBoxAction {
  Deposit = 1,
  Withdraw,
  Buy,
}
export const SafeBoxCode = { Done: 0, TooLittle: 1, NotNow: 2, MembersOnly: 3 } as const;

/** The moves in the replay of a hand. */
export const ReplayMove = { Open: 1, Bid: 2, Double: 3, Play: 4 } as const;

/** The rewards of a farmer's title: each day, each day for a video, and once for reaching it. */
export enum TitleReward {
  Day = 1,
  Video,
  Promotion,
}
