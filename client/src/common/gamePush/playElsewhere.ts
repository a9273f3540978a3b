import { game } from '#client/core/data/GameData.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { patternOf, RANKED_MATCH } from '#protocol/cards.ts';
import { gameOf } from '#protocol/games.ts';
import { Scene } from '#protocol/numbers.ts';
import { askForNextHand } from '../../system/nextHand.ts';

/**
 * Goes from an offer to a room that the player's beans allow. The stamina challenge needs a new round first, so it starts
 * from the lobby.
 */
export function playElsewhere(gameType: number): void {
  if (game.SCENE === Scene.Room) void askForNextHand({ elsewhere: true, gameType });
  else if (table.isEyMode) events.emit('NO_BEAN_FAST', gameType);
  else if (gameType === RANKED_MATCH) events.emit('PREPARE_TO_ROOM', { gameType, isFast: false });
  else events.emit('PREPARE_TO_ROOM', { gameType, isFast: false, changeRoom: 1 });
}

/**
 * The game type to play with beans: the lobby's quick start, or the requested room if quick start needs another currency.
 */
export function gameForBeans(): number {
  const quick = user.curFastBtnType;
  return table.isEyMode || gameOf(patternOf(quick)).money !== 'beans' ? table.needGameType : quick;
}
