// The small records of the room model, with their defaults.
import type { Message } from '#client/protocol/messages.ts';

/** The rules of a friend room; of the bans, 1 refuses. */
export const newRoomRules = () => ({
  gametype: -1,
  /** Hands of the series. */
  pCount: -1,
  lowMutiple: -1,
  /** 0: no cap. */
  heightMultiple: -1,
  roomPayment: -1,
  seatMode: -1,
  callDZMode: -1,
  callIndex: -1,
  /** Price of the room. */
  bubble: -1,
  noFourTwoPair: 0,
  /** 1: both jokers oblige to call. */
  twoKingMustJDZ: 0,
  noThreeToFive: 0,
  noTrioSingle: 0,
  noTrioPair: 0,
  recordCard: 0,
  voiceSpeaker: 0,
  shuffleCards: 0,
});
export type RoomRules = ReturnType<typeof newRoomRules>;

/** The last choices of the dialog that creates a friend room. */
export const newRoomChoices = () => ({
  gametype: -1,
  pCount: -1,
  lowMutiple: -1,
  heightMultiple: -1,
  roomPayment: -1,
  seatMode: -1,
  callDZMode: -1,
  callIndex: -1,
  bubble: -1,
  /** `noThreeToFive`, `twoKingMustJDZ`, `noFourTwoPair`, `noTrioSingle`, `noTrioPair`. */
  playModel: [0, 0, 0, 0, 0],
  /** `recordCard`, `voiceSpeaker`. */
  registerVoice: [0, 0],
  shuffleCards: 0,
});

/** What a new friend room may be like. */
export const newRoomOptions = () => ({
  gametype: 100,
  multiple: [0, 0, 0],
  pInfo: Array.from({ length: 3 }, () => ({ count: 0, money: 1000 })),
  topMultiple: [0, 0, 0, 0],
});

export interface PropCounter {
  type: number;
  count: number;
  /** Seconds since 1970. */
  endtime: number;
  value: number;
}
const counter = (type: number): PropCounter => ({ type, count: 0, endtime: 0, value: 0 });

/** The player's props in the room. */
export const newProps = () => ({
  count_double: counter(1),
  count_nolose: counter(2),
  count_supermulitiple: counter(3),
  /** A look at the bottom cards. */
  count_firstlook: counter(4),
  count_cardRecord: counter(5),
  count_propdouble: counter(6),
  keepWin: counter(104),
  friendCardRecord: counter(105),
  friendSuperDouble: counter(109),
  friendFirstLook: counter(113),
});

type Offset = readonly [x: number, y: number];

/** Where the picture of a card face sits on hand cards, played cards and small open cards. */
export interface PokerFacePlace {
  /** Added to x on a hand card while the hand holds one of the counts. */
  offset: number;
  handLen: readonly number[];
  pos: Offset;
  outPokerPos: Offset;
  seePokerPos: Offset;
}

const span = (from: number, to: number): number[] => Array.from({ length: from - to + 1 }, (_, i) => from - i);

/** By skin. */
export const POKER_FACES: Readonly<Record<number, PokerFacePlace>> = {
  0: { offset: 0, handLen: [], pos: [0, 0], outPokerPos: [0, 0], seePokerPos: [0, 0] },
  6000: { offset: -10, handLen: span(20, 17), pos: [0, 0], outPokerPos: [7, -11], seePokerPos: [5, -6] },
  6001: { offset: -8, handLen: span(20, 2), pos: [-10, 0], outPokerPos: [4, -11], seePokerPos: [5, -6] },
};

const propShare = () => ({ type: 1, reward: [{ rtp: 3, tid: 1, num: 5 }], limit: 1, status: 1 });
export const newPropShares = () => ({ 1: propShare(), 2: propShare() });

/** A vote to dissolve the friend room. */
export class VoteData {
  vote_info: Message<'nuvoRoom', 'S2C_VOTE_CLOSE_ROOM'>['vtInfo'] = [];
  isVote = false;
  /** Who asked: seat and name. */
  sid = 0;
  name = '';
  num = 0;
  /** Seconds that the vote stays open. */
  time?: number;
  /** 0 dissolved, 1 a vote is open already, 2 most refused, 3 last hand, 4 the owner is away, 5 the owner refused. */
  retcode?: number;
}

/** A card skill shown over a seat; of a set of cards, its id stands in `cid` and there is no skill. */
export interface SkillShown {
  uid: number;
  cid: number;
  skill?: number;
}

export interface VipTip {
  name: string;
  vipLevel: number;
  uid: number;
}
