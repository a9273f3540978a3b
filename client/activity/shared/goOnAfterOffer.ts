import type { Label } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { askForNextHand } from '#client/src/system/nextHand.ts';
import { GamePattern } from '#protocol/cards.ts';
import { Scene } from '#protocol/numbers.ts';

/** Continues after an offer for players without money has closed: with the next hand, or with the end of a blood game. */
export function goOnAfterOffer(isBought: boolean): void {
  if (game.SCENE !== Scene.Room) return;
  if (!isBought) {
    if (isInBloodGame()) void socketSend.giveUp();
  } else if (table.isClickCloseResult || isRefused()) void askForNextHand();
  else if (table.isEndGame && !apc.rData!.isRoundOver) goToNextHand();
}

/** The player asked for the next hand from the result, and had too little money. */
const isRefused = (): boolean => TabelState.getMainStatus() === GameState.None;

function isInBloodGame(): boolean {
  const state = TabelState.getMainStatus();
  return table.isThisPattern([GamePattern.BLOOD]) && state >= GameState.StartGame && state <= GameState.InGame;
}

/** Leaves a result that is still open. */
function goToNextHand(): void {
  events.emit('HIDE_REMEBER');
  apc.rData!.nextGameClear();
  TabelState.setMainStatus(GameState.EnterMatch);
  table.changeTable();
  events.emit('GO_NEXT');
}

/** Seconds that a bankrupt player of the blood game has left to decide; null if it isn't the player's own decision. */
export function secondsToRevive(): number | null {
  const { sTime, timeSummary, isSelf } = apc.BloodPatternData!.bankruptcy;
  return sTime !== -1 && isSelf ? Math.floor((timeSummary - serverNow()) / 1000) : null;
}

/** In the blood game offers expire: `tip` shows the countdown. */
export function countDownToEnd(tip: Label, retainer: Retainer, onEnd: () => void): void {
  const tick = (): void => {
    const left = secondsToRevive() ?? 0;
    tip.string = `${Math.max(0, left)}秒后游戏结束`;
    if (left > 0) return;
    retainer.unschedule(tick);
    onEnd();
  };
  tip.node.parent!.active = secondsToRevive() !== null;
  if (!tip.node.parent!.active) return;
  tick();
  retainer.schedule(tick, 1);
}
