// Which cards the player means.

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

/** The type of a play that others have to follow; 0 when there is none. */
export const typeOf = (tzz: FeatureValue): number => (tzz > 0 ? Math.floor(tzz / 1_000_000) : 0);

/** What these cards are worth as a play now, 0 nothing. */
export function valueOf(cards: CardCode[]): FeatureValue {
  const leads = TabelState.getTurnStatus() === TurnState.SelfTurnFrist;
  const wanted = leads ? 0 : typeOf(rData.lastPokerInfo.eigenvalues);
  return AlgorithmEntrance.Algorithm.getFeature(cards, wanted, rData.wildInfo);
}

/** What a choice has to beat. While the next player thinks, the play on the table will be another one. */
function valueToBeat(): FeatureValue {
  const turn = TabelState.getTurnStatus();
  const last = rData.lastPokerInfo.eigenvalues;
  if (turn === TurnState.SelfTurn) return last;
  return turn === TurnState.SomeOneTurn && rData.nowTurnId !== 1 ? last : 0;
}

/** The play that a drag over these cards means; null: none. */
export function playWithin(dragged: readonly CardCode[]): CardCode[] | null {
  const toBeat = valueToBeat();
  const leads = TabelState.getTurnStatus() === TurnState.SelfTurnFrist;
  const plays = AlgorithmEntrance.Algorithm.getTypeCards(highFirst(dragged), toBeat, leads, rData.wildInfo);
  return plays.length > 0 ? TipsOperate.getFinalPoker(plays, toBeat) : null;
}

/** The answer to the play on the table that a tap on this card means; null: the card alone. */
export function answerWith(card: CardCode): readonly CardCode[] | null {
  if (TabelState.getTurnStatus() !== TurnState.SelfTurn || isContinueBombGame(rData.gamePattern)) return null;
  const hints = rData.getSelfSeat()?.handPoker.wisePromptPokers ?? [];
  const found = hints.find(([cards]) => VazMod.isContains_PokerArr(cards, card));
  if (!found) return null;
  const [cards] = found;
  if (cards.includes(card)) return cards;
  // Another suit will do, but the card under the finger is the one to rise.
  const twin = cards.findIndex((one) => PokerParse.getFigure(one) === PokerParse.getFigure(card));
  return twin < 0 ? null : cards.with(twin, card);
}

/** The whole rest of the hand, one or two cards, when it can be played at once. Both jokers wait for the player. */
export function closingPlay(): readonly CardCode[] | null {
  const turn = TabelState.getTurnStatus();
  const { total = 0, promptPokers = [] } = rData.getSelfSeat()?.handPoker ?? {};
  if ((turn !== TurnState.SelfTurn && turn !== TurnState.SelfTurnFrist) || total > 2) return null;
  return promptPokers.find(([cards]) => cards.length === total && !JokerPair.isJokerPair(cards))?.[0] ?? null;
}
