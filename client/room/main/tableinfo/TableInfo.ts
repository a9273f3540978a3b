import { serverNow } from '#client/core/data/serverTime.ts';
import { GameState, TurnState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { table } from '#client/core/data/table/TableData.ts';
import type { CardCode } from '#protocol/cards.ts';
import type { Message } from '#protocol/messages.ts';
import { isMatchGame } from './RoomData_PatternGuard.ts';

export class TableMultple {
  bottomMultiple = 0;
  /** Kind of the bottom cards, for their stamp. */
  coefType = 0;
  isBottomCoef = 0;
  Info = {
    errCode: 0,
    baseMultiple: 100,
    openMultiple: 0,
    jdzMultiple: 0,
    bottomMultiple: 0,
    bombMultiple: 0,
    springMultiple: 0,
    dzMultiple: 0,
    pMultiple: [] as number[],
  };
  isTimeToHideTips = false;

  /** They have been told. */
  endTips(): void {
    this.isTimeToHideTips = true;
  }
}

/** Seconds for each step. */
export class TableTime {
  jdztime = 0;
  outpokertime = 0;
  cannotoutpokertime = 0;
  multipleTime = 0;
  robotMatchtime = 0;
  /** Of the turn that a restore found running, -1 none; and when that was told, in milliseconds since 1970. */
  leftTime = -1;
  toldAt = 0;
  prepareTime = -1;
  /** What was left to get ready, and when that was told, in milliseconds since 1970. */
  prepareQuitTime = 0;
  backTime = 0;

  /** What the clock starts from; undefined: no clock runs. What was left of a turn is told once. */
  getTime(): number | undefined {
    if (this.leftTime > 0) {
      // The table may have loaded for some seconds since.
      const left = this.leftTime - Math.floor((serverNow() - this.toldAt) / 1000);
      this.leftTime = -1;
      return Math.max(1, left);
    }
    switch (TabelState.getMainStatus()) {
      case GameState.EnterMatch:
        return this.takePrepareTime();
      case GameState.TurnCallDZ:
      case GameState.GrabDZ:
        return this.jdztime;
      case GameState.InGame:
        return TabelState.getTurnStatus() === TurnState.SelfDonotDeal ? this.cannotoutpokertime : this.outpokertime;
      case GameState.ShowBottomPoker:
        return this.multipleTime + (isMatchGame(table.gamePattern) ? 0 : 2);
      default:
        return undefined;
    }
  }

  private takePrepareTime(): number {
    const elapsed = Math.abs(Math.floor((serverNow() - this.backTime) / 1000));
    const left = this.prepareQuitTime > 0 ? this.prepareQuitTime - elapsed : this.prepareTime;
    this.prepareQuitTime = 0;
    this.backTime = 0;
    return Math.max(0, left);
  }
}

/** The latest bid. Seats are view seats, but `turnSid`. */
export class CallDZ {
  sid = -1;
  /** As `dzState` of a seat. */
  act = -1;
  /** The server's number of the next seat; 0 the bidding is over. */
  turnSid = -1;
  /** What it does: 0 call, 2 grab. */
  turnType = 0;
  curDzSid = -1;
  nowMaxScore = 0;
}

/** The card counter. */
export class RemeberInfo {
  count = 0;
  isShow = false;
  /** The cards in the other hands. */
  otherCards: CardCode[] = [];
  /** Is to be built afresh from `otherCards`. */
  isFrist = false;
  isShowOpacity = false;
  /** Another seat's last play, still to be taken off. */
  roundOtherCards: CardCode[] = [];
  /** 1 while its panel is open. */
  nowShowState = 0;

  setOpen(isOpen: boolean): void {
    this.nowShowState = isOpen ? 1 : 0;
  }

  /** Takes the last play of another seat off the count. */
  countPlay(): void {
    for (const card of this.roundOtherCards) {
      const at = this.otherCards.lastIndexOf(card);
      if (at >= 0) this.otherCards.splice(at, 1);
    }
  }
}

type ChatMsg = NonNullable<Message<'nuvocom', 'S2C_CHAT'>['msg']>;

export interface ChatLine extends ChatMsg {
  destUid: number | null;
}

export class ChatInfo {
  msg?: ChatMsg;
  resType = 0;
  name = '';
  destUid = 0;
  srcUid = 0;
  sex = -1;
  readonly sendTpye = { self: 1, room: 2 };
  isTalking = false;
  /** By view seat: a voice message waits while one of the seat is playing. */
  playerChatArr = Array.from({ length: 4 }, () => ({ isTalking: false, msgbox: [] as ChatLine[] }));

  beginClip(seat: number): void {
    this.playerChatArr[seat]!.isTalking = true;
  }

  /** The seat's next message may come. */
  endClip(seat: number): void {
    const box = this.playerChatArr[seat]!;
    box.isTalking = false;
    box.msgbox.shift();
  }
}
