// Friend rooms: their rules, the choices of who creates one, and the vote that ends it.

import { FRIEND_ROOM } from '#protocol/cards.ts';
import type { Message } from '#protocol/messages.ts';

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
  /** 1: everybody has a card counter here. */
  hasCounter: 0,
  voiceSpeaker: 0,
  shuffleCards: 0,
});
export type RoomRules = ReturnType<typeof newRoomRules>;

/** What its owner may choose besides, as everybody at the table reads it. */
export const PLAY_RULES: readonly (readonly [rule: keyof RoomRules, text: string])[] = [
  ['noThreeToFive', '去掉345'],
  ['twoKingMustJDZ', '2王炸必叫'],
  ['noFourTwoPair', '不能4带2'],
  ['noTrioSingle', '不能3带1'],
  ['noTrioPair', '不能3带2'],
];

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
  /** In the order of `PLAY_RULES`. */
  playModel: [0, 0, 0, 0, 0],
  /** `recordCard`, `voiceSpeaker`. */
  registerVoice: [0, 0],
  shuffleCards: 0,
});

/** What a new friend room may be like. */
export const newRoomOptions = () => ({
  gametype: FRIEND_ROOM,
  multiple: [0, 0, 0],
  pInfo: Array.from({ length: 3 }, () => ({ count: 0, money: 1000 })),
  topMultiple: [0, 0, 0, 0],
});

/** A vote to dissolve the friend room. */
export class VoteData {
  vote_info: Message<'nuvoRoom', 'S2C_VOTE_CLOSE_ROOM'>['vtInfo'] = [];
  isVote = false;
  /** Who asked: seat and name. */
  sid = 0;
  name = '';
  num = 0;
  /** Seconds that the vote stays open, and when that was told, in the server's milliseconds. */
  time?: number;
  toldAt?: number;
  /** 0 dissolved, 1 a vote is open already, 2 most refused, 3 last hand, 4 the owner is away, 5 the owner refused. */
  retcode?: number;
}
