// Frame of the table: its root view, and one helper for each layer. The helpers live as long as the program, the layers only
// while a room is open.

import type { Node } from '#engine';
import type { ReadOnly } from '#client/core/data/table/TableData.ts';
import { apc } from '#client/framework/apc.ts';
import { XObject } from '#client/framework/x-object.ts';
import { RoomPopPushHelper } from '#client/room/common/RoomPopPushHelper.ts';
import type { RoomControl } from '#client/room/main/main/RoomControl.ts';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import { isFourGame, isFriendGame } from '#client/room/main/tableinfo/RoomData_PatternGuard.ts';
import type { SeatInfo } from '#client/room/main/tableinfo/SeatInfo.ts';
import { rpData } from '../../main/replay/ReplayInfo.ts';
import { RoomBubbleHelper } from '../layer_bubble/RoomBubbleHelper.ts';
import { RoomClockHelper } from '../layer_clock/RoomClockHelper.ts';
import { RoomOperateTipsHelper } from '../layer_operateTips/RoomOperateTipsHelper.ts';
import { RoomPlayerFlowInfoHelper } from '../layer_playerFlowInfo/RoomPlayerFlowInfoHelper.ts';
import { RoomPokerHelper } from '../layer_poker/RoomPokerHelper.ts';
import { RoomTopInfoHelper } from '../layer_topInfo/RoomTopInfoHelper.ts';
import { RoomPlayerHelper } from '../player/RoomPlayerHelper.ts';
import { slotOf } from './slots.ts';

declare global {
  interface ApcMembers {
    RoomClassics: typeof RoomClassics;
    roomClassics: RoomClassics;
  }
}

/** Direction in which a long screen moves the parts of a seat: below, right, across, left. */
const OUTWARDS = [-1, 1, -1, -1] as const;

export class RoomClassics extends XObject {
  /** Set while a room is open. */
  rootView: RoomControl | undefined = undefined;
  readonly helper = {
    player: new RoomPlayerHelper(),
    playerFlow: new RoomPlayerFlowInfoHelper(),
    poker: new RoomPokerHelper(),
    operateTips: new RoomOperateTipsHelper(),
    clock: new RoomClockHelper(),
    topInfo: new RoomTopInfoHelper(),
    bubble: new RoomBubbleHelper(),
  };
  readonly commonHelper = { popPush: new RoomPopPushHelper() };

  initRootView(view: RoomControl): void {
    this.rootView = view;
  }

  cancelRootView(): void {
    this.rootView = undefined;
  }

  /**
   * The players that the seats show. After a hand these are its players, even if they have left; a friend room shows who is
   * there.
   */
  getSeat(): ReadOnly<SeatInfo[]> {
    const isOver = (rData.isEndGame && !isFriendGame(rData.gamePattern)) || rData.isReplay !== 0;
    // After a reload there is no record of the last hand.
    return isOver && rpData.re_SeatInfo.length > 0 ? rpData.re_SeatInfo : rData.Seat;
  }

  getSeatLen(): number {
    return isFourGame(rData.gamePattern) ? 4 : 3;
  }

  /** Place of a view seat: 0 below, 1 right, 2 across, 3 left. */
  convetSeatIndex(seat: number): number {
    return slotOf(seat);
  }

  /** Moves a part of a seat towards the seat's edge. */
  tinyAdapterHorizontalNode(node: Node, seat: number): void {
    node.x += this.outwards(seat);
  }

  /** Offset of a seat on a long screen. */
  outwards(seat: number): number {
    return rData.roomHorzitalAdaptaNew * OUTWARDS[this.convetSeatIndex(seat)]!;
  }
}

apc.defineVar('RoomClassics', RoomClassics);
export const roomClassics = new RoomClassics();
apc.defineGetter('roomClassics', () => roomClassics);
