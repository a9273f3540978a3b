import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { gameAudio } from '../audioEffect/GameAudio.ts';
import { rData } from '../tableinfo/RData.ts';
import './resultEvents.ts';

const NOT_READY = 0;

/**
 * Starts the next match. The room removes the panel within this call and requests a table. Prizes of a new title that have
 * not been shown come first, since they would cover the next cards.
 */
export function goNext(isRanked = false): void {
  const goOn = (): void => {
    if (rData.isEndGame) goNext(isRanked);
  };
  if (rData.titleReward.showReward(true, goOn)) return;
  if (!isRanked) events.emit('HIDE_REMEBER');
  gameAudio.stopWinLoseAudio();
  rData.nextGameClear();
  TabelState.setMainStatus(GameState.EnterMatch);
  if (isRanked) events.emit('NEXT_RANK_MATCH');
  events.emit('GO_NEXT');
}

/**
 * Returns to the empty table. The room removes the panel within this call. The server learns that the result was read, so
 * that it does not send it again.
 */
export function closeResult(): void {
  const { gametype } = rData;
  const endReading = (): void => socketSend.prepare(gametype, NOT_READY);
  if (!rData.titleReward.showReward(true, endReading)) endReading();
  rData.closeResultClear();
  TabelState.setMainStatus(GameState.None);
  gameAudio.stopWinLoseAudio();
  events.emit('HIDE_RESULTPANEL');
  events.emit('NEXT_GAME');
}
