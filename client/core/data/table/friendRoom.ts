// Friend rooms: rules, the last settings of their creator, and the vote to close one.

import { FRIEND_ROOM } from '#protocol/cards.ts';
import type { Message } from '#protocol/messages.ts';

/** Rules of a friend room. For rules that start with `no`, 1 forbids the play. */
export const newRoomRules = () => ({
  gametype: -1,
  /** Number of hands in the series. */
  pCount: -1,
  lowMutiple: -1,
  /** 0: no limit. */
  heightMultiple: -1,
  roomPayment: -1,
  seatMode: -1,
  callDZMode: -1,
  callIndex: -1,
  /** Price of the room. */
  bubble: -1,
  noFourTwoPair: 0,
  /** 1: a player with both jokers must call for landlord. */
  twoKingMustJDZ: 0,
  noThreeToFive: 0,
  noTrioSingle: 0,
  noTrioPair: 0,
  recordCard: 0,
  /** 1: every player has a card counter. */
  hasCounter: 0,
  voiceSpeaker: 0,
  shuffleCards: 0,
});
export type RoomRules = ReturnType<typeof newRoomRules>;

/** Optional rules with their texts, as shown to everyone at the table. */
export const PLAY_RULES: readonly (readonly [rule: keyof RoomRules, text: string])[] = [
  ['noThreeToFive', '去掉345'],
  ['twoKingMustJDZ', '2王炸必叫'],
  ['noFourTwoPair', '不能4带2'],
  ['noTrioSingle', '不能3带1'],
  ['noTrioPair', '不能3带2'],
];

/** The last settings in the dialog that creates a friend room. */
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
  /** `recordCard` and `voiceSpeaker`. */
  registerVoice: [0, 0],
  shuffleCards: 0,
});

/** Options for a new friend room. */
export const newRoomOptions = () => ({
  gametype: FRIEND_ROOM,
  multiple: [0, 0, 0],
  pInfo: Array.from({ length: 3 }, () => ({ count: 0, money: 1000 })),
  topMultiple: [0, 0, 0, 0],
});

/** A vote to close the friend room. */
export class VoteData {
  vote_info: Message<'nuvoRoom', 'S2C_VOTE_CLOSE_ROOM'>['vtInfo'] = [];
  isVote = false;
  /** Seat and name of the player who started the vote. */
  sid = 0;
  name = '';
  num = 0;
  /** `time`: seconds left to vote. `toldAt`: when the server sent that, in ms of its time. */
  time?: number;
  toldAt?: number;
  /**
   * 0: closed. 1: a vote is already running. 2: most players refused. 3: last hand. 4: the owner is away. 5: the owner
   * refused.
   */
  retcode?: number;
}
