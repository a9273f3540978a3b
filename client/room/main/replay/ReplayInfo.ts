// The model of a replay: a finished hand, watched again step by step.

import { TableScore } from '#client/core/data/table/TableData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import type { CardCode } from '#protocol/cards.ts';
import type { Message } from '#protocol/messages.ts';
import { gameAudio } from '../audioEffect/GameAudio.ts';
import { highFirst, wildFirst } from '../cardOrder.ts';
import { SeatMap } from '../SeatMap.ts';
import { rData } from '../tableinfo/RData.ts';
import { isFourGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { SeatInfo, SeatMultiple, SeatOutPoker, type SeatUserInfo, SeatWhoFrist } from '../tableinfo/SeatInfo.ts';

declare global {
  interface ApcMembers {
    rpData: ReplayInfo;
  }
}

export type RePlayOutInfo = Message<'common', 'S2C_PLAYBACK_INFO'>['outInfo'][number];

/** Types of the plays that have an effect on the table. */
const SHOWN_PLAYS: readonly number[] = [21, 22, 23, 24, 25, 41, 51];

/** Plays the voice and the effect of a play or a pass, as at the live table. */
function greet({ tzz, cards }: RePlayOutInfo, seat: number, sex: number): void {
  if (tzz === 0) gameAudio.passSound(sex);
  else {
    gameAudio.outPokerSound(sex, tzz);
    gameAudio.showPokerEffect();
  }
  if (SHOWN_PLAYS.includes(Math.floor(tzz / 1_000_000))) events.emit('OUTCARD_ANIM', seat, tzz, cards);
}

export class ReplayInfo {
  re_gameType = -1;
  reGamePattern = -1;
  re_doubleSpeed = 0;
  /** Index of the first play that the player missed, and the number of plays. */
  re_startIndex = 0;
  re_totalIndex = 0;
  re_pubCards: CardCode[] = [];
  re_laizi = 0;
  reWildInfo = [0, 0];
  /** By view seat of the replay. */
  re_SeatInfo: SeatInfo[] = [];
  re_Score = new TableScore();
  re_outInfo: RePlayOutInfo[] = [];
  /** The seat that acts next, and the one that acted last; -1 for none. */
  re_turnIndex = -1;
  re_lastIndex = -1;
  /** Server seat that played first. */
  oneIndex_sid = -1;
  /** Mutes the last play, which shows when the player leaves the replay. */
  isSilent = false;

  createSeatInfo(): void {
    this.re_SeatInfo = Array.from({ length: isFourGame(this.getGameTypeOfPlay()) ? 4 : 3 }, () => new SeatInfo());
  }

  /** @outside */
  clearAllSeat(): void {
    this.re_SeatInfo = [];
  }

  /** @outside */
  getSelfIndex(): number {
    return 0;
  }

  /** @outside */
  getSelfReUserInfo(): SeatUserInfo | undefined {
    return this.re_SeatInfo[0]?.userInfo;
  }

  getSelfReSeatInfo(): SeatInfo | undefined {
    return this.re_SeatInfo[0];
  }

  getReSeatInfo(seat: number): SeatInfo | undefined {
    return this.re_SeatInfo[seat];
  }

  /** @outside */
  getSelfReSeatCards(): CardCode[] | undefined {
    return this.getReSeatCards(0);
  }

  getReSeatCards(seat: number): CardCode[] | undefined {
    return this.re_SeatInfo[seat]?.handPoker.poker;
  }

  /** @outside */
  getReSeatOtherCards(seat: number): CardCode[] | undefined {
    return this.re_SeatInfo[seat]?.handPoker.seePoker;
  }

  getGameTypeOfPlay(): number {
    this.reGamePattern = Math.floor(this.re_gameType / 10);
    return this.reGamePattern;
  }

  isThisPattern(patterns: readonly number[]): boolean {
    return patterns.includes(this.reGamePattern);
  }

  updateDZAct(step: RePlayOutInfo): void {
    const seat = this.seatOf(step);
    if (!seat) return;
    seat.dzact.dzState = step.act ?? -1;
    gameAudio.jdzSound_normal(seat.userInfo.sex, seat.dzact.dzState);
  }

  updateDZScore(step: RePlayOutInfo): void {
    const seat = this.seatOf(step);
    if (!seat) return;
    seat.dzact.score = step.score ?? -1;
    this.re_Score.coef = seat.dzact.score;
    gameAudio.jdzSound_score(seat.userInfo.sex, seat.dzact.score);
  }

  /** With `withSeat`, the step is the doubling of its seat. */
  updateCoef(step: RePlayOutInfo, withSeat = false): void {
    this.updateCoefofBack(step);
    this.re_Score.changeCoef = step.changeCoef;
    const seat = withSeat && this.seatOf(step);
    if (!seat) return;
    seat.multiple.multiple = step.changeCoef;
    seat.multiple.multipleType = step.changeCoef >= 4 ? 2 : step.changeCoef >= 2 ? 1 : 0;
    gameAudio.multipleSound(seat.userInfo.sex, step.changeCoef > 0, seat.multiple.multipleType === 2);
  }

  /** The list begins with the player's own multiple. */
  updateCoefofBack({ szCoef }: RePlayOutInfo): void {
    this.re_Score.coef = szCoef[0] ?? this.re_Score.coef;
  }

  /** Shows the dealt hand of every seat. */
  updateInitHanPoker(): void {
    for (const seat of this.re_SeatInfo.keys()) this.showDealtHand(seat);
  }

  showDealtHand(seat: number): void {
    const hand = this.re_SeatInfo[seat]?.handPoker;
    if (hand) Object.assign(hand, { comPoker: hand.poker, comTotal: hand.total });
  }

  /** The bidding is over: the landlord takes the bottom cards. */
  giveBottomCards(): void {
    const hand = this.re_SeatInfo[rData.landLordIndex]?.handPoker;
    if (!hand) return;
    hand.comPoker = [...hand.poker, ...this.re_pubCards];
    hand.comTotal = hand.comPoker.length;
  }

  /** Shows each seat's hand from the moment when the connection was lost. @outside */
  updateDisHanPoker(): void {
    for (const { handPoker } of this.re_SeatInfo) {
      handPoker.comPoker = handPoker.dispoker;
      handPoker.comTotal = handPoker.dispokertotal;
    }
  }

  updateHanPoker(step: RePlayOutInfo): void {
    const seat = this.seatOf(step);
    if (!seat) return;
    seat.handPoker.comPoker = step.handCards;
    seat.handPoker.comTotal = step.handCards.length;
  }

  /** Shows a play or a pass. Backwards, the turn goes to the previous seat. */
  nextOut(step: RePlayOutInfo, isForward: boolean): void {
    const at = SeatMap.getReLocalSid(step.sid);
    const seat = this.re_SeatInfo[at];
    if (!seat) return;
    this.putOut(step);
    this.re_lastIndex = at;
    this.re_turnIndex = -1;
    if (step.index !== this.re_outInfo.length) {
      this.re_turnIndex = isForward ? SeatMap.getReNextSid(at) : SeatMap.getRePreSid(at);
      this.clearOut(this.re_turnIndex);
    }
    if (!this.isSilent) greet(step, at, seat.userInfo.sex);
  }

  /** Restores the cards that the step left on the table and in the seat's hand. */
  putOut(step: RePlayOutInfo): void {
    const outPoker = this.seatOf(step)?.outPoker;
    if (!outPoker) return;
    this.updateHanPoker(step);
    const { tzz, cards } = step;
    Object.assign(outPoker, { eigenvalues: tzz, round: tzz === 0 ? 0 : 1, poker: tzz === 0 ? [] : cards });
    outPoker.createShowCards(this.reWildInfo);
  }

  /** Clears the seat's play, since the seat has not acted in this trick. */
  clearOut(seat: number): void {
    const info = this.re_SeatInfo[seat];
    if (info) info.outPoker = new SeatOutPoker();
  }

  /** Returns to the first play, when the other seats still held their dealt hands. */
  updateOneIndex(): void {
    this.oneIndex_sid = this.re_outInfo.find(({ outIndex }) => outIndex === 1)?.sid ?? this.oneIndex_sid;
    this.re_turnIndex = SeatMap.getReLocalSid(this.oneIndex_sid);
    for (const seat of this.re_SeatInfo.keys()) if (seat !== this.re_turnIndex) this.showDealtHand(seat);
  }

  /** @outside */
  sortSelfCardsWithoutWild(): void {
    const hand = this.re_SeatInfo[0]?.handPoker;
    if (hand) hand.comPoker = highFirst(hand.comPoker);
  }

  sortSelfCards(): void {
    const hand = this.re_SeatInfo[0]?.handPoker;
    if (hand) hand.comPoker = wildFirst(hand.comPoker, this.reWildInfo);
  }

  nextClear(): void {
    for (const seat of this.re_SeatInfo) {
      seat.dzact = new SeatWhoFrist();
      seat.multiple = new SeatMultiple();
      seat.outPoker = new SeatOutPoker();
    }
    this.re_Score.coef = 0;
  }

  /** Keeps the wild figures and the first player. */
  clearAll(): void {
    const { reWildInfo, oneIndex_sid } = this;
    Object.assign(this, new ReplayInfo(), { reWildInfo, oneIndex_sid });
  }

  private seatOf({ sid }: RePlayOutInfo): SeatInfo | undefined {
    return this.re_SeatInfo[SeatMap.getReLocalSid(sid)];
  }
}

export const rpData = new ReplayInfo();
events.on('FORGET_TABLE', rpData.clearAll, rpData);
apc.defineVar('rpData', rpData);
