// Handles friend rooms: entry, results, options and votes.

import { serverNow } from '#client/core/data/serverTime.ts';
import type { Message } from '#protocol/messages.ts';
import { scoreOf } from '#protocol/series.ts';
import { SeatMap } from '../SeatMap.ts';
import { fillDeclared } from '../tableinfo/fill.ts';
import { model } from '../tableinfo/RData.ts';
import { RoomResult } from '../tableinfo/ResInfo.ts';
import { enterTable } from './entering.ts';

type Ending = Message<'roomCard', 'S2C_ROOM_ENDGAMEM'>;

export function enterRoomCardParse(data: Message<'roomCard', 'S2C_ENTER_ROOMCARD'>): void {
  model.enterCode = data.errCode;
  model.ErrCode = data.errCode;
  if (data.errCode !== 0) return;
  model.gametype = data.gameType;
  enterTable(data, data.gameType);
  const { topMultiple: heightMultiple, jdzMode: callDZMode } = data;
  const { gametype } = model.readRoomObj;
  fillDeclared(model.readRoomObj, { ...data, heightMultiple, callDZMode, gametype });
  model.ownerUid = data.ownerUid;
  model.wantsToLeave = false;
  model.isStart = data.isStartGame === 1;
  model.curPlayCount = data.curCount;
}

function resultsOf(tSeats: Ending['tSeats']): RoomResult[] {
  return tSeats.map(({ seats }) => {
    const result = new RoomResult();
    for (const entry of seats) result.seat[SeatMap.getLocalSid(entry.sid)] = { ...entry };
    return result;
  });
}

export function friendRoomEndParse({ tSeats, endSeats, spring }: Ending): void {
  const { gameSession } = model;
  gameSession.roomResult = resultsOf(tSeats);
  model.Seat.forEach(({ userInfo }) => {
    userInfo.score = scoreOf(
      userInfo.uid,
      tSeats.map(({ seats }) => seats),
    );
    userInfo.prepare = false;
  });
  gameSession.endSeat = endSeats;
  gameSession.spring = spring === 1;
  const isOver = endSeats.length > 0;
  if (isOver) model.isStart = false;
  model.curPlayCount = isOver ? 0 : model.curPlayCount + 1;
}

/** Reply for the dialog that lists the hands. They may belong to a series that is over, so the seats keep their points. */
export function friendRoomRecordParse({ tSeats }: Message<'roomCard', 'S2C_RECORD_INFO'>): void {
  model.gameSession.roomResult = resultsOf(tSeats);
}

export function openRoomDataParse({ rInfo: [room] }: Message<'roomCard', 'S2C_ROOM_INFO'>): void {
  if (!room) return;
  const { gameType: gametype, multiple, pInfo, topMultiple } = room;
  model.panelData = { gametype, multiple, pInfo, topMultiple };
}

export function voteDataParse({ sid, time, vtInfo, name, num }: Message<'nuvoRoom', 'S2C_VOTE_CLOSE_ROOM'>): void {
  Object.assign(model.voteData, { sid, time, toldAt: serverNow(), vote_info: vtInfo, name, num, isVote: true });
}

export function voteResParse({ retCode }: Message<'nuvoRoom', 'S2C_VOTE_CLOSE_ROOM_RESULT'>): void {
  Object.assign(model.voteData, { retcode: retCode, isVote: false });
}
