import { bind, Label, Node } from '#engine';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { GamePattern } from '#protocol/cards.ts';
import { ReplayMove } from '#protocol/numbers.ts';
import { hear } from '../hear.ts';
import { noteSeen } from '../main/seenEnd.ts';
import { SeatMap } from '../SeatMap.ts';
import { rData } from '../tableinfo/RData.ts';
import { type RePlayOutInfo, rpData } from './ReplayInfo.ts';

const SKY_WILD_SECONDS = 2;
const DEAL_SECONDS = 2.5;
const STEP_SECONDS = 1.5;
const DOUBLING_SECONDS = 0.05;
/** A hand opened within this many first steps was opened before the bidding. */
const OPENINGS = 4;

const start = () => ({
  /** Index of the next step, from 1, and of the last one shown. */
  currIndex: 1,
  lastIndex: 1,
  /** Index of the first play. The player can't go further back. */
  bottomIndex: 2,
  isStop: false,
  /** True while the replay runs forwards. */
  isNext: true,
  Fristdzact: -1,
  isShowbottom: false,
});

/** Replays a finished hand step by step. The replay starts when the panel opens, and its end closes the panel. */
export class ReplayControl extends XComponent {
  @bind(Node) btnPlay!: Node;
  @bind(Node) btnPause!: Node;
  @bind(Node) btnAdd!: Node;
  @bind(Node) btnSub!: Node;
  @bind(Node) btnExit!: Node;
  @bind(Label) label_outindex!: Label;
  @bind(Label) Label_total!: Label;
  @bind(Label) label_currstate!: Label;

  outinfoArr: RePlayOutInfo[] = [];
  private at = start();

  private readonly controlData = (): void => {
    const { at, total } = this;
    const isLast = at.currIndex >= total;
    if (isLast) this.reachEnd();
    this.showMessage();
    if (isLast) this.overReplay();
    else this.moveOn();
  };

  private get total(): number {
    return this.outinfoArr.length;
  }

  override onLoad(): void {
    super.onLoad();
    const buttons: [Node, () => void][] = [
      [this.btnPlay, this.play],
      [this.btnPause, this.pause],
      [this.btnAdd, this.next],
      [this.btnSub, this.back],
      [this.btnExit, this.exit],
    ];
    for (const [button, act] of buttons) {
      onTap(button, () => act.call(this));
    }
    hear(this, this.giveWay, 'S2C_ENTER_MATCH', 'S2C_RECOVER_GAME', 'NEXT_GAME');
  }

  override onEnable(): void {
    if (rData.isReplay !== 1) return;
    ui.closeAs(UIDialog);
    this.initStart();
  }

  initStart(): void {
    events.emit('REP_HIDESOMETHING');
    this.at = start();
    rData.restartReplay();
    noteSeen('replay');
    this.outinfoArr = [...rpData.re_outInfo];
    this.at.bottomIndex = this.outinfoArr.find(({ outIndex }) => outIndex > 0)?.index ?? 2;
    this.showLook();
    toast.show('开启全局牌局的回放');
    this.label_outindex.string = '0';
    this.Label_total.string = String(rpData.re_totalIndex);
    this.setBtnGray(true);
    TabelState.setReplayMainStatus(GameState.StartGame);
    rpData.updateInitHanPoker();
    events.emit('REP_S2C_START_GAME');
    for (const step of this.outinfoArr.slice(0, OPENINGS)) if (step.state === ReplayMove.Open) this.showCoef(step);
    const hasSkyWild = rpData.isThisPattern([GamePattern.WILD_SKYFLOOR]);
    this.scheduleOnce(this.controlData, hasSkyWild ? SKY_WILD_SECONDS + DEAL_SECONDS : DEAL_SECONDS);
  }

  private stepAt(index: number): RePlayOutInfo | undefined {
    return this.outinfoArr[index - 1];
  }

  /** Schedules the next step. */
  private moveOn(): void {
    this.at.currIndex++;
    const isDoubling = this.stepAt(this.at.currIndex)?.state === ReplayMove.Double;
    this.scheduleOnce(this.controlData, isDoubling ? DOUBLING_SECONDS : STEP_SECONDS);
  }

  // What a step shows

  showMessage(): void {
    const { at } = this;
    const step = this.stepAt(at.currIndex);
    at.lastIndex = at.currIndex;
    if (!step) return;
    if (step.outIndex > 0) {
      this.label_outindex.string = String(step.outIndex);
      this.setBtnGray(false);
    }
    // The multiple of hands that were opened before the bidding shows from the start.
    if (step.state === ReplayMove.Open && at.isNext && step.index > OPENINGS) this.showCoef(step);
    else if (step.state === ReplayMove.Bid) this.showBid(step);
    else if (step.state === ReplayMove.Double) this.showDouble(step);
    else if (step.state === ReplayMove.Play) this.showPlay(step);
  }

  private showCoef(step: RePlayOutInfo): void {
    rpData.updateCoef(step);
    events.emit('REP_S2C_UPDATE_COEF');
  }

  private showBid(step: RePlayOutInfo): void {
    const seat = SeatMap.getReLocalSid(step.sid);
    if (step.score !== null && step.score >= 0) rpData.updateDZScore(step);
    else rpData.updateDZAct(step);
    const act = step.act ?? -1;
    if (this.at.Fristdzact === -1 && act !== -1) {
      this.at.Fristdzact = act;
      const info = rpData.getReSeatInfo(seat);
      if (info) info.dzact.isFirstCall = true;
    }
    rpData.re_turnIndex = seat;
    TabelState.setReplayMainStatus(GameState.GrabDZ);
    events.emit('REP_UPDATETIPS');
    this.showCoef(step);
  }

  private showDouble(step: RePlayOutInfo): void {
    rpData.updateCoef(step, true);
    TabelState.setReplayMainStatus(GameState.ShowBottomPoker);
    rpData.re_turnIndex = SeatMap.getReLocalSid(step.sid);
    events.emit('REP_UPDATETIPS');
    this.endBidding();
    if (step.changeCoef > 1) events.emit('REP_S2C_UPDATE_COEF');
  }

  private endBidding(): void {
    if (this.at.isShowbottom) return;
    this.at.isShowbottom = true;
    rpData.giveBottomCards();
    events.emit('REP_S2C_OVER_JDZ');
    events.emit('REP_UPDATEPOKER');
  }

  private showPlay(step: RePlayOutInfo): void {
    // Ends the bidding if the record contains no doubling.
    if (rpData.isThisPattern([GamePattern.FOUR]) && !this.at.isShowbottom && !rData.isOverReplay) {
      TabelState.setReplayMainStatus(GameState.ShowBottomPoker);
      this.endBidding();
    }
    const { isNext } = this.at;
    rpData.nextOut(step, isNext);
    TabelState.setReplayMainStatus(GameState.InGame);
    events.emit('REP_UPDATETIPS');
    events.emit('REP_UPDATEPOKER');
    if (!isNext) {
      rpData.updateCoefofBack(step);
      events.emit('REP_BACKUPDATE_COEF');
      return;
    }
    if (step.changeCoef > 1) {
      rpData.updateCoef(step);
      if (step.index < this.total) events.emit('REP_S2C_UPDATE_COEF');
    }
    events.emit('REP_UPDATETHINK');
  }

  // The buttons

  private halt(): void {
    this.unschedule(this.controlData);
    this.at.isStop = true;
    this.showLook();
  }

  private pause(): void {
    this.halt();
    this.at.currIndex = this.at.lastIndex;
  }

  private play(): void {
    Object.assign(this.at, { isStop: false, isNext: true, currIndex: this.at.lastIndex + 1 });
    this.showLook();
    this.controlData();
  }

  /** Shows one more step and pauses. */
  next(): void {
    this.halt();
    Object.assign(this.at, { isNext: true, currIndex: this.at.lastIndex + 1 });
    const isLast = this.at.currIndex >= this.total;
    if (isLast) this.reachEnd();
    this.showMessage();
    if (isLast) this.overReplay();
  }

  back(): void {
    this.halt();
    const { at } = this;
    if (at.lastIndex <= at.bottomIndex) return;
    Object.assign(at, { isNext: false, currIndex: at.lastIndex - 1 });
    this.showMessage();
    if (at.currIndex > at.bottomIndex) {
      this.rebuild(at.currIndex);
      return;
    }
    rpData.updateOneIndex();
    events.emit('REP_ONEINDEXUPDATE');
    events.emit('REP_REMOVE_POKER');
  }

  /** Restores the other seats as they were at this play. The one that acted longest ago plays next. */
  private rebuild(index: number): void {
    const others: number[] = [];
    let seat = SeatMap.getReLocalSid(this.stepAt(index)!.sid);
    for (let before = index - 1; others.length < rpData.re_SeatInfo.length - 1; before--) {
      seat = SeatMap.getRePreSid(seat);
      others.push(seat);
      if (before >= this.at.bottomIndex) rpData.putOut(this.stepAt(before)!);
      else {
        rpData.showDealtHand(seat);
        rpData.clearOut(seat);
      }
    }
    rpData.clearOut(seat);
    const [index1 = -1, index2 = -1, index3 = -1] = others;
    events.emit('REP_LASTINFO', { index1, index2, index3 });
    events.emit('REP_LASTTIPS');
  }

  /** Skips to the end of the hand, with its last multiple. */
  private exit(): void {
    const last = this.outinfoArr.at(-1);
    this.unschedule(this.controlData);
    Object.assign(this.at, { isNext: true, currIndex: this.total });
    this.reachEnd();
    if (last) {
      this.outinfoArr[this.total - 1] = { ...last, changeCoef: last.coef };
      rpData.isSilent = true;
      this.showMessage();
      rpData.isSilent = false;
    }
    this.overReplay();
    events.emit('REP_STOPPOST');
  }

  // The end

  private reachEnd(): void {
    rData.reachReplayEnd();
  }

  overReplay(): void {
    this.at.isStop = true;
    rData.endReplay();
    noteSeen('replay', false);
    rpData.nextClear();
    events.emit('REP_SHOWSOMETHING');
    if (rData.isEndGame) events.emit('REP_OVERPLAY');
    this.unscheduleAllCallbacks();
    toast.show('回放结束');
    this.node.active = false;
  }

  /** Closes the replay when the table has gone on to another hand. */
  private giveWay(): void {
    if (!this.node.active || rData.isReplay === 1) return;
    this.unscheduleAllCallbacks();
    this.node.active = false;
    rpData.nextClear();
    for (const event of ['REP_STOPPOST', 'REP_SHOWSOMETHING'] as const) events.emit(event);
  }

  // Appearance

  private showLook(): void {
    const { isStop } = this.at;
    this.btnPlay.active = isStop;
    this.btnPause.active = !isStop;
    this.label_currstate.string = isStop ? '回放暂停中...' : '对局回放中...';
  }

  setBtnGray(off: boolean): void {
    for (const button of [this.btnPlay, this.btnPause, this.btnAdd, this.btnSub]) {
      button.getComponent(Button)!.disable = off;
    }
  }
}
