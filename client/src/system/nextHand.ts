import { table } from '#client/core/data/table/TableData.ts';
import { patternOf, GamePattern } from '#protocol/cards.ts';
import { selectquickType } from '../common/mod/functions/rooms.ts';
import { socketSend } from '../net/websocket/ServerSend.ts';

export interface NextHand {
  /** Play at another table, in the room that fits the player's money. */
  elsewhere?: boolean;
  gameType?: number;
}

/** Requests the next hand for a player at a table. Returns null after a timeout or if the player is leaving. */
export async function askForNextHand({ elsewhere = false, gameType = table.gametype }: NextHand = {}): Promise<{
  errCode: number;
} | null> {
  // The server would give the player a seat again and start a hand without them.
  if (table.blcokEventQuitRoom) return null;
  if (patternOf(gameType) === GamePattern.RANK) return socketSend.rankMatch();
  if (elsewhere && !table.isEyMode) {
    return (await socketSend.fastStartMatch(selectquickType(gameType), 1))?.data ?? null;
  }
  return socketSend.nextMatch(gameType, table.isBetweenHands ? 1 : 0);
}
