import { table } from '#client/core/data/table/TableData.ts';
import { patternOf, GamePattern } from '#protocol/cards.ts';
import { selectquickType } from '../common/mod/functions/rooms.ts';
import { socketSend } from '../net/websocket/ServerSend.ts';

export interface NextHand {
  /** In whichever room suits the player's money, at another table. */
  elsewhere?: boolean;
  gameType?: number;
}

/** Asks the server for the player's next hand, from wherever at the table. Null: no answer, or the player is leaving. */
export async function askForNextHand({ elsewhere = false, gameType = table.gametype }: NextHand = {}): Promise<{
  errCode: number;
} | null> {
  // The server would seat the player again, and begin a hand without him.
  if (table.blcokEventQuitRoom) return null;
  if (patternOf(gameType) === GamePattern.RANK) return socketSend.rankMatch();
  if (elsewhere && !table.isEyMode) {
    return (await socketSend.fastStartMatch(selectquickType(gameType), 1))?.data ?? null;
  }
  return socketSend.nextMatch(gameType, table.isBetweenHands ? 1 : 0);
}
