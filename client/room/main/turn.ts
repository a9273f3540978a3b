// Whose turn it is, and what the player can do.

import { TurnState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { AlgorithmEntrance } from '#client/room/util/AlgorithmEntrance.ts';
import { model } from './tableinfo/RData.ts';

/** Finds the hints for the player's hand. Without any, the player can only pass. */
export function createPromptPokers(leads: boolean): void {
  const hand = model.getSelfSeat()?.handPoker;
  if (!hand || hand.poker.length === 0) return;
  const toBeat = leads ? 0 : model.lastPokerInfo.eigenvalues;
  const { Algorithm } = AlgorithmEntrance;
  hand.promptPokers = Algorithm.getAllHintCards(hand.poker, toBeat, leads, model.wildInfo);
  hand.wisePromptPokers = Algorithm.wiseHintCards(hand.poker, toBeat);
  if (hand.promptPokers.length === 0) TabelState.setTurnStatus(TurnState.SelfDonotDeal);
  else TabelState.setTurnStatus(leads ? TurnState.SelfTurnFrist : TurnState.SelfTurn);
}

/** Gives the turn to a seat, which leads or has to beat the last play. */
export function giveTurn(seat: number, leads: boolean): void {
  model.nowTurnId = seat;
  if (leads) model.lastPokerInfo.reset();
  model.lastPokerInfo.isSelfBig = leads && seat === 0;
  if (seat !== 0) {
    TabelState.setTurnStatus(TurnState.SomeOneTurn);
    return;
  }
  TabelState.setTurnStatus(leads ? TurnState.SelfTurnFrist : TurnState.SelfTurn);
  createPromptPokers(leads);
}
