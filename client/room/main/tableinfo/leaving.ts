// The ways to leave the room.

import { game } from '#client/core/data/GameData.ts';
import { lobby } from '#client/core/data/lobby.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { unlessRunning } from '#client/framework/shared/oneAtATime.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { moduleDispatcher } from '#client/src/framework/res/ModuleDispatcher.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { HallSystem } from '#client/src/system/HallSystem.ts';
import { followInvitation, offerReturn, RoomSystem } from '#client/src/system/RoomSystem.ts';
import { Scene } from '#protocol/numbers.ts';
import type { RData } from './RData.ts';
import { isFriendGame } from './RoomData_PatternGuard.ts';

/** Delay before the lobby is opened again after a failure, and between two checks of whether it has opened. */
const HALL_RETRY_MS = 500;
const LOBBY_CHECK_MS = 100;

export async function quitRoomFormQuitType(room: RData, quitType: number): Promise<boolean | void> {
  room.quitType = quitType;
  room.blcokEventQuitRoom = room.wantsToLeave = true;
  const isOwner = isFriendGame(room.gamePattern) && room.ownerUid === user.uid;
  const mayLeave = await (isOwner ? socketSend.closeRoom() : socketSend.quitRoom(room.gametype));
  room.blcokEventQuitRoom = false;
  if (!mayLeave || game.SCENE !== Scene.Room) return false;
  return room.quitRoom();
}

export async function quitRoom(room: RData): Promise<void> {
  events.emit('LEAVE_TABLE');
  if (room.quitType !== 0) return;
  // Blocks requests for another match while the lobby loads.
  room.blcokEventQuitRoom = true;
  await room.toHall();
  room.blcokEventQuitRoom = false;
}

/**
 * Clears the model only when the lobby has opened, so that the lobby never sees half a room. Prizes of a new title that have
 * not been shown yet show there.
 */
export async function toHall({ titleReward }: RData): Promise<void> {
  while (!(await HallSystem.getIns().openView({ showWait: true, viewParam: [{ comInScene: 2 }] }))) {
    await sleep(HALL_RETRY_MS);
    if (game.SCENE !== Scene.Room) return;
  }
  const finishCallback = (): void => {
    forget();
    titleReward.showReward(true);
  };
  const rooms = RoomSystem.getIns();
  // A friend's table can't open before this one has closed, which takes a frame.
  const table = rooms.getView();
  if (table) ui.whenClosed(table, followInvitation);
  rooms.closeView({ finishCallback });
}

export async function toManor(room: RData): Promise<boolean> {
  // Blocks requests for another match while the farm loads.
  room.blcokEventQuitRoom = true;
  const isFree = Boolean(await moduleDispatcher.toManor().finally(() => (room.blcokEventQuitRoom = false)));
  // A new farmer is on the farm as well, but has to go through the welcome first.
  if (game.SCENE !== Scene.Farm) {
    room.quitType = 0;
    void room.quitRoom();
  } else {
    forget();
    RoomSystem.getIns().closeView();
  }
  return isFree;
}

/**
 * Before friends play, their room may close, or begin without a player who is not ready. The player who closed it simply
 * leaves. Any other player may just be away, so the lobby asks whether to follow the friends. A returning player can learn
 * of it twice: by the push, and by the reconnect.
 */
export const leaveFriends = async (room: RData): Promise<void> =>
  unlessRunning(room, leaveFriends, () => leaveAndAsk(room));

async function leaveAndAsk(room: RData): Promise<void> {
  const isClosed = room.gameSession.roomResult.length === 0 && room.getIndexByUid(room.ownerUid) < 0;
  if (isClosed) toast.show('房主已解散房间');
  const number = Number(user.verifyCode);
  const isDone = isClosed || room.wantsToLeave;
  await room.quitRoom();
  // Asks only when the lobby is visible.
  while (game.SCENE === Scene.Lobby && lobby.isComing) await sleep(LOBBY_CHECK_MS);
  if (!isDone && game.SCENE === Scene.Lobby) offerReturn(number);
}

function forget(): void {
  events.emit('FORGET_TABLE');
  ui.closeAllDialog();
}
