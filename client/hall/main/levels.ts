import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';

const TRIES = 3;

/** Asks for the rooms where the server has not sent them yet. False: it does not answer. */
export async function hasLevels(): Promise<boolean> {
  for (let tries = 0; tries < TRIES && ModData.matchInfoObj.length === 0; tries++) {
    await socketSend.getSecondHallInfo();
  }
  return ModData.matchInfoObj.length > 0;
}
