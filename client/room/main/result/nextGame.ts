import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { gameAudio } from '../audioEffect/GameAudio.ts';
import { rData } from '../tableinfo/RData.ts';
import './resultEvents.ts';

/** On to the next match. The room removes the panel within this call and asks for a table. */
export function goNext(isRanked = false): void {
  if (!isRanked) events.emit('HIDE_REMEBER');
  gameAudio.stopWinLoseAudio();
  rData.titleReward.showReward(true);
  rData.nextGameClear();
  TabelState.setMainStatus(GameState.EnterMatch);
  if (isRanked) events.emit('NEXT_RANK_MATCH');
  events.emit('GO_NEXT');
}

/** Back to the empty table. The room removes the panel within this call. */
export function closeResult(): void {
  rData.titleReward.showReward(true);
  rData.closeResultClear();
  TabelState.setMainStatus(GameState.None);
  gameAudio.stopWinLoseAudio();
  events.emit('HIDE_RESULTPANEL');
  events.emit('NEXT_GAME');
}
