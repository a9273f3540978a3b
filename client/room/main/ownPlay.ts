// The player's own play lies on the table at once, before the server has answered. It goes back into the hand when the
// server refuses it, or when it was lost with the connection and cannot be made any more.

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

/** A play that had no answer when the connection was lost, and the situation in which it was made. */
export interface PendingPlay {
  cards: CardCode[];
  tzz: FeatureValue;
  hand: CardCode[];
  toBeat: FeatureValue;
}

const sameCards = (a: readonly CardCode[], b: readonly CardCode[]): boolean =>
  highFirst(a).join() === highFirst(b).join();

export const ownPlay = {
  /** Shows the play, or without cards the pass, and sends it. Nothing happens while another one waits for its answer. */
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

  /** The server refused it: the player is to play again. False when nothing waits for an answer. */
  takeBack(): boolean {
    if (!model.initative) return false;
    dropInitiative(model);
    model.getSelfSeat()?.outPoker.resetOutState();
    model.lastTurnIndex = SeatMap.getPreSid(0);
    model.nowTurnId = 0;
    return true;
  },

  /** Before a restore: what waits for its answer, and no longer does. A pass is not kept. */
  takePending(): PendingPlay | null {
    const { initative, initativeTzz: tzz, initiativeOutpoker: cards, lastPokerInfo } = model;
    const hand = model.getSelfSeat()?.handPoker.poker ?? [];
    dropInitiative(model);
    return initative && cards.length > 0 ? { cards, tzz, hand, toBeat: lastPokerInfo.eigenvalues } : null;
  },

  /** After a restore: makes the play once more when it never reached the server. */
  resume({ cards, tzz, hand, toBeat }: PendingPlay): void {
    if (model.nowTurnId !== 0) return;
    const { poker } = model.getSelfSeat()!.handPoker;
    const isUnheard = sameCards(hand, poker) && toBeat === model.lastPokerInfo.eigenvalues;
    if (isUnheard) ownPlay.make(cards, tzz);
    // What was played lies on the table, and the others have answered it meanwhile.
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
