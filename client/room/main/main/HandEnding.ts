import { bind } from '#engine';
import { forceUpdateMoney } from '#client/core/data/purse.ts';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { newest } from '#client/framework/shared/oneAtATime.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { logger } from '#engine/log.ts';
import { GameRecordDialog } from '../../openRoom/records/GameRecordDialog.ts';
import { gameAudio } from '../audioEffect/GameAudio.ts';
import { rData } from '../tableinfo/RData.ts';
import { isBreakThroughGame, isFriendGame, isMatchGame } from '../tableinfo/RoomData_PatternGuard.ts';
import * as gridAds from './gridAds.ts';
import { offerBeforeResult } from './lossOffers.ts';
import { RoomOperateBtnCrl } from './RoomOperateBtnCrl.ts';
import { RoomUIControl } from './RoomUIControl.ts';
import { hasSeen } from './seenEnd.ts';

const log = logger('table');

/** Delay from the end of a hand to its result, and to the next hand of the blood game. */
const RESULT_DELAY_SECONDS = 2.5;
const BLOOD_DELAY_SECONDS = 2;
/** How long the word for a spring shows. */
const SPRING_MS = 1200;
const FRIEND_SPRING_MS = 2000;
const FRIEND_DELAY_MS = 2000;

/** Shows what follows the last card: the result, the friends' records, or an empty table. */
export class HandEnding extends XComponent {
  @bind(RoomOperateBtnCrl, 'layer_operateBtn') buttons!: RoomOperateBtnCrl;
  private areas!: RoomUIControl;
  private next: (() => void) | null = null;

  override onLoad(): void {
    super.onLoad();
    this.areas = this.node.getComponent(RoomUIControl)!;
  }

  async begin(isFriendRoom: boolean): Promise<void> {
    const { gamePattern } = rData;
    if (rData.cardGame.paysDuringHand) this.endBlood();
    else if (isFriendGame(gamePattern)) await (isFriendRoom && this.endFriends());
    else if (!isBreakThroughGame(gamePattern) && !isMatchGame(gamePattern)) await this.end();
  }

  private async end(): Promise<void> {
    this.makeRoom();
    gameAudio.stopForEndGame();
    forceUpdateMoney();
    if (hasSeen('prizes')) rData.titleReward.endReading();
    if (hasSeen('replay')) {
      rData.beginReplay();
      events.emit('S2C_PLAYBACK_INFO');
      return;
    }
    if (rData.resultInfo.spring && !(await this.showSpring(SPRING_MS))) return;
    this.later(() => void offerBeforeResult(() => this.showResult()), RESULT_DELAY_SECONDS);
  }

  /** After a replay the result returns without offers, which were answered before. */
  endReplay(): void {
    this.makeRoom();
    this.later(() => this.showResult(), RESULT_DELAY_SECONDS);
  }

  private makeRoom(): void {
    this.areas.prepareResultPanel();
    this.buttons.comp_perpareCom?.hide();
    this.areas.onTopPokerShowAll();
    this.areas.hideSnatchArea();
    this.areas.hideDoubleArea();
    this.areas.hideHandPokerArea();
    gridAds.hide();
  }

  /** Does nothing when the player has already gone on to the next hand. */
  showResult(): void {
    if (this.isValid && rData.isReplay !== 1 && rData.isEndGame) void this.areas.showResultPanel();
  }

  /** The blood game has no result panel: the table is cleared, and the player may go on. */
  private endBlood(): void {
    this.areas.onTopPokerShowAll();
    gameAudio.stopForEndGame();
    gridAds.hide();
    this.later(() => {
      rData.closeResultClear();
      TabelState.setMainStatus(GameState.None);
      events.emit('NEXT_GAME');
      gridAds.show();
    }, BLOOD_DELAY_SECONDS);
  }

  private async endFriends(): Promise<void> {
    this.areas.onTopPokerShowAll();
    gameAudio.stopForEndGame();
    const isRead = rData.gameSession.spring
      ? this.showSpring(FRIEND_SPRING_MS + FRIEND_DELAY_MS)
      : this.wait(FRIEND_DELAY_MS);
    if (!(await isRead)) return;
    TabelState.setMainStatus(GameState.EnterRoom);
    void ui.reopen(GameRecordDialog, true);
    if (rData.gameSession.endSeat.length > 0) {
      rData.endSeries();
      events.emit('FRIENDROOM_REFLASH_DATA');
    }
    rData.roomFriendGoOnGameClear();
    // The box for the next hand appears where the last cards lie.
    events.emit('CLEAR_OUT');
    this.buttons.comp_perpareCom?.conditionShow(false);
  }

  // Timers

  private showSpring(time: number): Promise<boolean> {
    events.emit('isSpring');
    return this.wait(time);
  }

  /** Returns false when something else has begun meanwhile. */
  private async wait(time: number): Promise<boolean> {
    const isLatest = newest(this, 'wait');
    await sleep(time);
    return isLatest();
  }

  private later(act: () => void, seconds: number): void {
    this.stop();
    this.next = () => {
      this.next = null;
      act();
    };
    this.scheduleOnce(this.next, seconds);
  }

  /** Cancels the pending step. */
  stop(): void {
    newest(this, 'wait');
    if (!this.next) return;
    log.info('清理结算延时器');
    this.unschedule(this.next);
    this.next = null;
  }
}
