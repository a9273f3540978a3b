import { type CardCode, type FeatureValue, FRIEND_ROOM } from '#protocol/cards.ts';
import type { RoomSettings } from '../rules.ts';
import { VazEnum } from '../VazPokerParse/VazFeature.ts';

/** Base class of a rule set: recognises plays and compares them. */
export abstract class Operate {
  abstract getFeature(cards: CardCode[]): FeatureValue;

  /** Returns 1 when `mine` beats `last`. */
  abstract compareTZZ(mine: FeatureValue, last: FeatureValue): number;

  /** Without `lastCards`, returns 1 when the cards are a play. Returns -100 when the last cards are none. @outside */
  compareCards(cards: CardCode[], lastCards?: CardCode[] | null): number {
    const mine = this.getFeature(cards);
    if (!lastCards) return mine > 0 ? 1 : 0;
    const last = this.getFeature(lastCards);
    return last > 0 ? this.compareTZZ(mine, last) : -100;
  }
}

/** Whether the friend room forbids this type of play. */
export function isRefused(type: number, { gametype, readRoomObj }: RoomSettings): boolean {
  if (gametype !== FRIEND_ROOM || !readRoomObj) return false;
  if (type === VazEnum.trioWithSingle) return readRoomObj.noTrioSingle === 1;
  if (type === VazEnum.trioWithPair) return readRoomObj.noTrioPair === 1;
  const isFour = type === VazEnum.fourWithTwoSingle || type === VazEnum.fourWithTwoPair;
  return isFour && readRoomObj.noFourTwoPair === 1;
}
