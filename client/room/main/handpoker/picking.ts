// Finds the cards that the player means with a tap or a drag.

import { TurnState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { AlgorithmEntrance } from '#client/room/util/AlgorithmEntrance.ts';
import { VazMod } from '#client/room/util/mon/VazMod.ts';
import { JokerPair } from '#client/room/util/VazPokerParse/VazFeature.ts';
import { TipsOperate } from '#client/room/util/wildPokerParse/TipsOperate.ts';
import type { CardCode, FeatureValue } from '#protocol/cards.ts';
import { highFirst } from '../cardOrder.ts';
import { PokerParse } from '../poker/PokerParse.ts';
import { rData } from '../tableinfo/RData.ts';
import { isContinueBombGame } from '../tableinfo/RoomData_PatternGuard.ts';

/** Type of a play, which others have to follow; 0 when there is none. */
export const typeOf = (tzz: FeatureValue): number => (tzz > 0 ? Math.floor(tzz / 1_000_000) : 0);

/** Value of these cards as a play at this moment; 0 when they are none. */
export function valueOf(cards: CardCode[]): FeatureValue {
  const leads = TabelState.getTurnStatus() === TurnState.SelfTurnFrist;
  const wanted = leads ? 0 : typeOf(rData.lastPokerInfo.eigenvalues);
  return AlgorithmEntrance.Algorithm.getFeature(cards, wanted, rData.wildInfo);
}

/** Value that a selection has to beat; 0 while the next player thinks, since the play on the table will change. */
function valueToBeat(): FeatureValue {
  const turn = TabelState.getTurnStatus();
  const last = rData.lastPokerInfo.eigenvalues;
  if (turn === TurnState.SelfTurn) return last;
  return turn === TurnState.SomeOneTurn && rData.nowTurnId !== 1 ? last : 0;
}

/** Finds the play that a drag over these cards means, or null. */
export function playWithin(dragged: readonly CardCode[]): CardCode[] | null {
  const toBeat = valueToBeat();
  const leads = TabelState.getTurnStatus() === TurnState.SelfTurnFrist;
  const plays = AlgorithmEntrance.Algorithm.getTypeCards(highFirst(dragged), toBeat, leads, rData.wildInfo);
  return plays.length > 0 ? TipsOperate.getFinalPoker(plays, toBeat) : null;
}

/** Finds the play that a tap on this card means; null to raise only this card. */
export function answerWith(card: CardCode): readonly CardCode[] | null {
  if (TabelState.getTurnStatus() !== TurnState.SelfTurn || isContinueBombGame(rData.gamePattern)) return null;
  const hints = rData.getSelfSeat()?.handPoker.wisePromptPokers ?? [];
  const found = hints.find(([cards]) => VazMod.isContains_PokerArr(cards, card));
  if (!found) return null;
  const [cards] = found;
  if (cards.includes(card)) return cards;
  // The hint contains another suit of the same figure. The touched card takes its place.
  const twin = cards.findIndex((one) => PokerParse.getFigure(one) === PokerParse.getFigure(card));
  return twin < 0 ? null : cards.with(twin, card);
}

/** The last one or two cards of the hand, when they can be played at once. The two jokers are left to the player. */
export function closingPlay(): readonly CardCode[] | null {
  const turn = TabelState.getTurnStatus();
  const { total = 0, promptPokers = [] } = rData.getSelfSeat()?.handPoker ?? {};
  if ((turn !== TurnState.SelfTurn && turn !== TurnState.SelfTurnFrist) || total > 2) return null;
  return promptPokers.find(([cards]) => cards.length === total && !JokerPair.isJokerPair(cards))?.[0] ?? null;
}
