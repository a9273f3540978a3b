// The ways out of the room.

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

/** Milliseconds before the lobby is tried again, and before it is looked at again. */
const HALL_RETRY = 500;
const A_LITTLE = 100;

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
  // Nobody asks for another match while the lobby loads.
  room.blcokEventQuitRoom = true;
  await room.toHall();
  room.blcokEventQuitRoom = false;
}

/**
 * The model is cleared once the lobby stands, so that the lobby never sees half a room. The prizes of a new title that
 * the table had no time for are shown there.
 */
export async function toHall({ titleReward }: RData): Promise<void> {
  while (!(await HallSystem.getIns().openView({ showWait: true, viewParam: [{ comInScene: 2 }] }))) {
    await sleep(HALL_RETRY);
    if (game.SCENE !== Scene.Room) return;
  }
  const finishCallback = (): void => {
    forget();
    titleReward.showReward(true);
    followInvitation();
  };
  RoomSystem.getIns().closeView({ finishCallback });
}

export async function toManor(room: RData): Promise<boolean> {
  // Nobody asks for another match while the farm loads.
  room.blcokEventQuitRoom = true;
  const isFree = Boolean(await moduleDispatcher.toManor().finally(() => (room.blcokEventQuitRoom = false)));
  // A new farmer is there as well, and first of all welcomed.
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
 * Before friends play, their room may close, or go on without who isn't ready. Whoever closes it leaves first. The other one
 * may just not be looking: he is asked in the lobby whether to follow his friends. As his device wakes he hears of it twice:
 * by the news, and as the line comes back.
 */
export const leaveFriends = async (room: RData): Promise<void> =>
  unlessRunning(room, leaveFriends, () => leaveAndAsk(room));

async function leaveAndAsk(room: RData): Promise<void> {
  const isClosed = room.gameSession.roomResult.length === 0 && room.getIndexByUid(room.ownerUid) < 0;
  if (isClosed) toast.show('房主已解散房间');
  const number = Number(user.verifyCode);
  const isDone = isClosed || room.wantsToLeave;
  await room.quitRoom();
  // He sees first where he is.
  while (game.SCENE === Scene.Lobby && lobby.isComing) await sleep(A_LITTLE);
  if (!isDone && game.SCENE === Scene.Lobby) offerReturn(number);
}

function forget(): void {
  events.emit('FORGET_TABLE');
  ui.closeAllDialog();
}
