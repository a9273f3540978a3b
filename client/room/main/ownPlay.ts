// Optimistic update: the player's own play shows on the table at once, before the server has replied. It returns to the hand
// when the server refuses it, or when it was lost with the connection and can't be made any more.

import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { gameAudio } from './audioEffect/GameAudio.ts';
import { highFirst } from './cardOrder.ts';
import { moves } from './moves.ts';
import { SeatMap } from './SeatMap.ts';
import { dropInitiative } from './tableinfo/clearing.ts';
import { model } from './tableinfo/RData.ts';

declare global {
  interface ApcMembers {
    ownPlay: typeof ownPlay;
  }
}

/** A play without a reply when the connection dropped, and the situation in which it was made. */
export interface PendingPlay {
  cards: CardCode[];
  tzz: FeatureValue;
  hand: CardCode[];
  toBeat: FeatureValue;
}

const sameCards = (a: readonly CardCode[], b: readonly CardCode[]): boolean =>
  highFirst(a).join() === highFirst(b).join();

export const ownPlay = {
  /** Shows and sends a play; without cards, a pass. Ignored while another play waits for its reply. */
  make(cards: CardCode[], tzz: FeatureValue): void {
    const seat = model.getSelfSeat();
    if (!seat || model.initative || model.nowTurnId !== 0) return;
    const round = cards.length > 0 ? 1 : 0;
    Object.assign(seat.outPoker, { poker: cards, eigenvalues: tzz, initiativetzz: tzz, round });
    seat.outPoker.createShowCards(model.wildInfo);
    model.initativeTzz = tzz;
    model.initiativeOutpoker = [...cards];
    model.initative = true;
    model.initativeSound = true;
    model.lastTurnIndex = 0;
    model.nowTurnId = model.getNextTurnIndex();
    events.emit('INITIACIVE_OUT_MYOUT', round);
    playVoice(cards, tzz);
    moves.play(cards, tzz);
  },

  /** Undoes a refused play, so that the player can play again. Returns false when no play was waiting. */
  takeBack(): boolean {
    if (!model.initative) return false;
    dropInitiative(model);
    model.getSelfSeat()?.outPoker.resetOutState();
    model.lastTurnIndex = SeatMap.getPreSid(0);
    model.nowTurnId = 0;
    return true;
  },

  /** Before a restore: returns the play that waits for its reply, and forgets it. A pass is not kept. */
  takePending(): PendingPlay | null {
    const { initative, initativeTzz: tzz, initiativeOutpoker: cards, lastPokerInfo } = model;
    const hand = model.getSelfSeat()?.handPoker.poker ?? [];
    dropInitiative(model);
    return initative && cards.length > 0 ? { cards, tzz, hand, toBeat: lastPokerInfo.eigenvalues } : null;
  },

  /** After a restore: repeats the play when it never reached the server. */
  resume({ cards, tzz, hand, toBeat }: PendingPlay): void {
    if (model.nowTurnId !== 0) return;
    const { poker } = model.getSelfSeat()!.handPoker;
    const isUnheard = sameCards(hand, poker) && toBeat === model.lastPokerInfo.eigenvalues;
    if (isUnheard) ownPlay.make(cards, tzz);
    // When only these cards are missing from the hand, the server has received the play.
    else if (!sameCards(hand, [...poker, ...cards])) toast.show('出牌超时');
  },
};

function playVoice(cards: CardCode[], tzz: FeatureValue): void {
  if (cards.length === 0) {
    gameAudio?.passSound(user.usex);
    return;
  }
  gameAudio?.showPokerEffect();
  gameAudio?.outPokerSound(user.usex, tzz);
}

apc.defineVar('ownPlay', ownPlay);
