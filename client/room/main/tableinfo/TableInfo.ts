import { serverNow } from '#client/core/data/serverTime.ts';
import { GameState, TurnState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { table } from '#client/core/data/table/TableData.ts';
import type { CardCode } from '#protocol/cards.ts';
import type { Message } from '#protocol/messages.ts';
import { isMatchGame } from './RoomData_PatternGuard.ts';

export class TableMultple {
  bottomMultiple = 0;
  /** Kind of the bottom cards, for the text about their multiple. */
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

  /** The multiple of the bottom cards has been shown. */
  endTips(): void {
    this.isTimeToHideTips = true;
  }
}

/** Seconds for each step of a hand. */
export class TableTime {
  jdztime = 0;
  outpokertime = 0;
  cannotoutpokertime = 0;
  multipleTime = 0;
  robotMatchtime = 0;
  /**
   * Rest of the turn in which a hand was restored, in seconds (-1 for none), and when it arrived, in milliseconds since
   * 1970.
   */
  leftTime = -1;
  toldAt = 0;
  prepareTime = -1;
  /** Rest of the time to get ready, and when it arrived, in milliseconds since 1970. */
  prepareQuitTime = 0;
  backTime = 0;

  /**
   * Returns the seconds from which the clock starts, or undefined when no clock runs. The rest of a restored turn is
   * returned only once.
   */
  getTime(): number | undefined {
    if (this.leftTime > 0) {
      // The table may have taken some seconds to load.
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

/** The latest bid. Seats are view seats, except `turnSid`. */
export class CallDZ {
  sid = -1;
  /** Same values as `dzState` of a seat. */
  act = -1;
  /** Server seat of the next bid; 0 when the bidding is over. */
  turnSid = -1;
  /** What that seat is asked: 0 to call, 2 to grab. */
  turnType = 0;
  curDzSid = -1;
  nowMaxScore = 0;
}

/** State of the card counter. */
export class RemeberInfo {
  count = 0;
  isShow = false;
  /** The cards in the other hands. */
  otherCards: CardCode[] = [];
  /** True when the counter has to be built again from `otherCards`. */
  isFrist = false;
  isShowOpacity = false;
  /** Another seat's latest play, which is still to be subtracted. */
  roundOtherCards: CardCode[] = [];
  /** 1 while its panel is open. */
  nowShowState = 0;

  setOpen(isOpen: boolean): void {
    this.nowShowState = isOpen ? 1 : 0;
  }

  /** Subtracts the latest play of another seat. */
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
  /** By view seat. A voice message waits while another one of the same seat is playing. */
  playerChatArr = Array.from({ length: 4 }, () => ({ isTalking: false, msgbox: [] as ChatLine[] }));

  beginClip(seat: number): void {
    this.playerChatArr[seat]!.isTalking = true;
  }

  /** The seat's next voice message may play. */
  endClip(seat: number): void {
    const box = this.playerChatArr[seat]!;
    box.isTalking = false;
    box.msgbox.shift();
  }
}
