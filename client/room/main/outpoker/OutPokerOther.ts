import { type Prefab, tween } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { hear } from '../hear.ts';
import * as gridAds from '../main/gridAds.ts';
import { rpData } from '../replay/ReplayInfo.ts';
import { rData } from '../tableinfo/RData.ts';
import { isFourGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { OutPokerArea, type ShownCards } from './OutPokerArea.ts';

const START_X = 153;
const SPREAD_SECONDS = 0.1;
const BASE_ORDER = 5;

/** Another player's last play. */
export class OutPokerOther extends OutPokerArea {
  OutPokerPrefab: Prefab | null = null;
  /** 1: the cards extend to the right. -1: to the left, for the seat at the right. */
  direct: 1 | -1 = 1;
  readonly _outPokerGrap = 34;
  readonly _posY = { len: 28, short: -25 };
  /** Cards in the first row. */
  updateLineLen = 10;

  protected get template(): Prefab {
    return this.OutPokerPrefab!;
  }

  override onLoad(): void {
    super.onLoad();
    hear(this, this.out, 'S2C_CARDS_OUT');
    hear(this, this.initiaciveOut, 'INITIACIVE_OUT_MYOUT');
    hear(this, this.initaciveOutFail, 'S2C_CARDS_OUT_FAIL');
    hear(this, gridAds.endHand, 'S2C_END_GAME');
    hear(this, this.showEnd, 'S2C_END_GAME');
    hear(this, this.enterMatchRomve, 'S2C_ENTER_MATCH');
    hear(this, this.restore, 'S2C_RECOVER_GAME', 'REP_RECOVER_OVERREPLAY');
    hear(this, this.bloodGameRecover, 'S2C_GAME_RECOVERY');
    this.retainer.on('S2C_SOMEONE_QUIT', this.onSomeOneQuit, this);
    hear(this, this.clear, 'NEXT_GAME', 'GO_NEXT', 'REP_S2C_START_GAME');
    hear(this, this.re_out, 'REP_UPDATEPOKER');
    this.retainer.on('REP_LASTINFO', this.showStepBack, this);
    hear(this, this.clearForFirstPlay, 'REP_REMOVE_POKER');
    hear(this, () => this.showEnd(true), 'REP_OVERPLAY');
  }

  override start(): void {
    if (isFourGame(rData.gamePattern)) this.updateLineLen = 12;
    if (rData.isReplay === 0 && TabelState.getMainStatus() >= GameState.InGame) this.restore();
    if (rData.isEndGame) this.showEnd();
  }

  private out(): void {
    if (rData.nowTurnId === this.seatIndex) this.clear();
    else if (rData.lastTurnIndex === this.seatIndex) this.show(this.seat?.outPoker.showData);
    this.updateAd();
  }

  private updateAd(): void {
    if (game.PFID === ChannelType.QQGame && this.seatIndex === 1) {
      gridAds.leaveToCards(this.node.children.length > 0);
    }
  }

  /** The player's own play has passed the turn on, so the next seat's last play goes. */
  private initiaciveOut(): void {
    if (rData.nowTurnId === this.seatIndex && !rData.isNeedDelay) this.clear();
  }

  /** The server refused the own play: shows again what was cleared for it. */
  private initaciveOutFail(): void {
    if (this.node.children.length === 0) this.show(this.seat?.outPoker.showData);
    this.updateAd();
  }

  private enterMatchRomve(): void {
    if (!rData.isEndGame) this.clear();
  }

  private bloodGameRecover(): void {
    if (rData.nowTurnId === this.seatIndex) this.clear();
  }

  private onSomeOneQuit(seat: number): void {
    if (seat === this.seatIndex && rData.cardGame.paysDuringHand) this.clear();
  }

  private re_out(): void {
    if (rpData.re_turnIndex === this.seatIndex) this.clear();
    else if (rpData.re_lastIndex === this.seatIndex) this.showReplayed();
  }

  /** Cards in a row. There are only two rows, so that many remaining cards move closer together. */
  private lineOf(count: number): number {
    return Math.max(this.updateLineLen, Math.ceil(count / 2));
  }

  /** For a seat at the right, each row is laid from right to left. */
  protected override inReach(cards: ShownCards): ShownCards {
    if (this.direct === 1) return cards;
    const line = this.lineOf(cards.length);
    return [...cards.slice(0, line).reverse(), ...cards.slice(line).reverse()];
  }

  /** Rows start at the seat's side. At the right the first card lies on top, at the left the last one. */
  protected layOut(cards: ShownCards): void {
    const { direct, _posY } = this;
    const line = this.lineOf(cards.length);
    const gap = (this._outPokerGrap * (this.updateLineLen - 1)) / (line - 1);
    const isHigh = cards.length > line || isFourGame(rData.gamePattern);
    const startX = -START_X * direct;
    const tagged = direct === 1 ? cards.length - 1 : 0;
    cards.forEach((look, index) => {
      const row = Math.floor(index / line);
      const column = index % line;
      const card = this.addCard(look, index === tagged);
      card.zIndex = BASE_ORDER + row * line + direct * column;
      const x = startX + column * gap * direct;
      card.setPosition(rData.isRecover ? x : startX, isHigh && row === 0 ? _posY.len : _posY.short);
      if (!rData.isRecover) tween(card).to(SPREAD_SECONDS, { x }, { easing: 'cubicInOut' }).start();
    });
  }
}
