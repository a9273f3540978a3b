import { type CardCode, type FeatureValue, FRIEND_ROOM } from '#protocol/cards.ts';
import type { RoomSettings } from '../rules.ts';
import { VazEnum } from '../VazPokerParse/VazFeature.ts';

/** Recognition and comparison of one rule set. */
export abstract class Operate {
  abstract getFeature(cards: CardCode[]): FeatureValue;

  /** 1 when `mine` beats `last`. */
  abstract compareTZZ(mine: FeatureValue, last: FeatureValue): number;

  /** Without last cards: 1 when the cards are a play. -100 when the last cards are none. @outside */
  compareCards(cards: CardCode[], lastCards?: CardCode[] | null): number {
    const mine = this.getFeature(cards);
    if (!lastCards) return mine > 0 ? 1 : 0;
    const last = this.getFeature(lastCards);
    return last > 0 ? this.compareTZZ(mine, last) : -100;
  }
}

/** A friend room may refuse wings. */
export function isRefused(type: number, { gametype, readRoomObj }: RoomSettings): boolean {
  if (gametype !== FRIEND_ROOM || !readRoomObj) return false;
  if (type === VazEnum.trioWithSingle) return readRoomObj.noTrioSingle === 1;
  if (type === VazEnum.trioWithPair) return readRoomObj.noTrioPair === 1;
  const isFour = type === VazEnum.fourWithTwoSingle || type === VazEnum.fourWithTwoPair;
  return isFour && readRoomObj.noFourTwoPair === 1;
}
