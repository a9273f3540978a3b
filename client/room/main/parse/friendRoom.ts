// Friend rooms: entry, results, options, votes.

import { serverNow } from '#client/core/data/serverTime.ts';
import type { Message } from '#protocol/messages.ts';
import { SeatMap } from '../SeatMap.ts';
import { fillDeclared } from '../tableinfo/fill.ts';
import { rData } from '../tableinfo/RData.ts';
import { RoomResult } from '../tableinfo/ResInfo.ts';
import { enterTable } from './entering.ts';

type Ending = Message<'roomCard', 'S2C_ROOM_ENDGAMEM'>;

export function enterRoomCardParse(data: Message<'roomCard', 'S2C_ENTER_ROOMCARD'>): void {
  rData.enterCode = data.errCode;
  rData.ErrCode = data.errCode;
  if (data.errCode !== 0) return;
  rData.gametype = data.gameType;
  enterTable(data, data.gameType);
  const { topMultiple: heightMultiple, jdzMode: callDZMode } = data;
  const { gametype } = rData.readRoomObj;
  fillDeclared(rData.readRoomObj, { ...data, heightMultiple, callDZMode, gametype });
  rData.ownerUid = data.ownerUid;
  rData.wantsToLeave = false;
  rData.isStart = data.isStartGame === 1;
  rData.curPlayCount = data.curCount;
}

function resultsOf(tSeats: Ending['tSeats']): RoomResult[] {
  return tSeats.map(({ seats }) => {
    const result = new RoomResult();
    for (const entry of seats) result.seat[SeatMap.getLocalSid(entry.sid)] = { ...entry };
    return result;
  });
}

export function friendRoomEndParse({ tSeats, endSeats, spring }: Ending): void {
  const { gameSession } = rData;
  gameSession.roomResult = resultsOf(tSeats);
  rData.Seat.forEach(({ userInfo }, at) => {
    userInfo.score = rData.gameSession.roomResult.reduce((sum, { seat }) => sum + (seat[at]?.changeScore ?? 0), 0);
    userInfo.prepare = false;
  });
  gameSession.endSeat = endSeats;
  gameSession.spring = spring === 1;
  const isOver = endSeats.length > 0;
  if (isOver) rData.isStart = false;
  rData.curPlayCount = isOver ? 0 : rData.curPlayCount + 1;
}

/** Asked for by the dialog that lists the hands. They may be those of a series that is over: the seats know better. */
export function friendRoomRecordParse({ tSeats }: Message<'roomCard', 'S2C_RECORD_INFO'>): void {
  rData.gameSession.roomResult = resultsOf(tSeats);
}

export function openRoomDataParse({ rInfo: [room] }: Message<'roomCard', 'S2C_ROOM_INFO'>): void {
  if (!room) return;
  const { gameType: gametype, multiple, pInfo, topMultiple } = room;
  rData.panelData = { gametype, multiple, pInfo, topMultiple };
}

export function voteDataParse({ sid, time, vtInfo, name, num }: Message<'nuvoRoom', 'S2C_VOTE_CLOSE_ROOM'>): void {
  Object.assign(rData.voteData, { sid, time, toldAt: serverNow(), vote_info: vtInfo, name, num, isVote: true });
}

export function voteResParse({ retCode }: Message<'nuvoRoom', 'S2C_VOTE_CLOSE_ROOM_RESULT'>): void {
  Object.assign(rData.voteData, { retcode: retCode, isVote: false });
}
