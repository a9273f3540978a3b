import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';

const TRIES = 3;

/** Requests the rooms unless the server has sent them already. False if there was no reply. */
export async function hasLevels(): Promise<boolean> {
  for (let tries = 0; tries < TRIES && ModData.matchInfoObj.length === 0; tries++) {
    await socketSend.getSecondHallInfo();
  }
  return ModData.matchInfoObj.length > 0;
}
