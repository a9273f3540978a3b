import { game } from '#client/core/data/GameData.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { GamePattern } from '#client/protocol/cards.ts';
import { Scene } from '#client/protocol/numbers.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';

/** States of the table. */
const StartGame = 4;
const InGame = 10;
const EnterMatch = 3;

/** What follows when an offer for players without money closes: the next hand, or the end of a blood game. */
export function leaveOffer(isBought: boolean): void {
  if (game.SCENE !== Scene.Room) return;
  if (!isBought) {
    if (isInBloodGame()) void socketSend.giveUp();
  } else if (table.isClickCloseResult) void socketSend.nextMatch(table.gametype, 1, 0);
  else if (table.isEndGame) goToNextHand();
}

function isInBloodGame(): boolean {
  const state = TabelState.getMainStatus();
  return table.isThisPattern([GamePattern.BLOOD]) && state >= StartGame && state <= InGame;
}

/** From a result that is still shown. */
function goToNextHand(): void {
  table.isNextGame = 1;
  events.emit('HIDE_REMEBER');
  apc.rData!.nextGameClear();
  TabelState.setMainStatus(EnterMatch);
  table.isChangeRoom = 1;
  events.emit('GO_NEXT');
}

/** Seconds that a bankrupt player of the blood game has left; null when it is not his turn to decide. */
export function secondsToRevive(): number | null {
  const { sTime, timeSummary, isSelf } = apc.BloodPatternData!.bankruptcy;
  return sTime !== -1 && isSelf ? Math.floor((timeSummary - serverNow()) / 1000) : null;
}
