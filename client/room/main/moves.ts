// What the player does at the table goes to the server here. The match servers take no moves: there it goes nowhere.

import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { OPEN_MULTIPLE, rData } from './tableinfo/RData.ts';
import { isMatchGame } from './tableinfo/RoomData_PatternGuard.ts';

/** Of `act` in the message about playing by itself. */
const END_AUTO = 1;

const takesMoves = (): boolean => !isMatchGame(rData.gamePattern);
const seat = (): number => rData.getSelfUserInfo()?.sid ?? 0;

export const moves = {
  /** 0 calls or snatches, 1 declines. */
  bid(act: number): void {
    if (takesMoves()) socketSend.callDZ(act);
  },
  /** In ranked games the landlord is who offers most. */
  bidScore: (score: number): Promise<void> => socketSend.callDZ_RANK(score),
  /** `multiple` 0 declines. */
  double(multiple: number, isSuper: number): void {
    if (takesMoves()) socketSend.multiple(seat(), multiple, isSuper);
  },
  /** Asks to lay the own hand open. True once the server agreed. */
  async openHand(): Promise<boolean> {
    return takesMoves() && (await socketSend.openDeal(seat(), OPEN_MULTIPLE))?.errCode === 0;
  },
  /** Without cards a pass. `ownPlay.make` also shows it. */
  play(cards: CardCode[], tzz: FeatureValue): void {
    if (takesMoves()) socketSend.pokerOut(tzz, cards);
  },
  /** The computer has played for him. */
  endAuto(): void {
    if (takesMoves()) socketSend.noAuto(END_AUTO);
  },
  /** What the multiple is made of; `S2C_MULTIPLE_INFO` tells. */
  askForMultiple(): void {
    if (takesMoves()) socketSend.getMultipleInfo();
  },
};
