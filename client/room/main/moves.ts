// Sends the player's moves at the table to the server. Match servers take no moves, so nothing is sent there.

import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { OPEN_MULTIPLE, rData } from './tableinfo/RData.ts';
import { isMatchGame } from './tableinfo/RoomData_PatternGuard.ts';

/** Value of `act` that ends automatic play. */
const END_AUTO = 1;

const takesMoves = (): boolean => !isMatchGame(rData.gamePattern);
const seat = (): number => rData.getSelfUserInfo()?.sid ?? 0;

export const moves = {
  /** `act`: 0 calls or grabs, 1 declines. */
  bid(act: number): void {
    if (takesMoves()) socketSend.callDZ(act);
  },
  /** In ranked games the highest bid becomes the landlord. */
  bidScore: (score: number): Promise<void> => socketSend.callDZ_RANK(score),
  /** `multiple`: 0 declines. */
  double(multiple: number, isSuper: number): void {
    if (takesMoves()) socketSend.multiple(seat(), multiple, isSuper);
  },
  /** Asks the server to open the player's hand. Returns true when it agrees. */
  async openHand(): Promise<boolean> {
    return takesMoves() && (await socketSend.openDeal(seat(), OPEN_MULTIPLE))?.errCode === 0;
  },
  /** Without cards, a pass. `ownPlay.make` also shows the play. */
  play(cards: CardCode[], tzz: FeatureValue): void {
    if (takesMoves()) socketSend.pokerOut(tzz, cards);
  },
  /** Ends automatic play, so that the player takes over again. */
  endAuto(): void {
    if (takesMoves()) socketSend.noAuto(END_AUTO);
  },
  /** Requests the parts of the multiple. `S2C_MULTIPLE_INFO` is the reply. */
  askForMultiple(): void {
    if (takesMoves()) socketSend.getMultipleInfo();
  },
};
