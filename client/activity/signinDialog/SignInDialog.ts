import { bind, instantiate, Label, Node, ProgressBar, RichText, stopTweens, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { dotDateTaskDo } from '#client/src/common/mod/functions/reports.ts';
import { hasVideos, isKSong, isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { watchVideo } from '#client/src/common/watchVideo.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { miscellaneousConfigTable } from '#client/src/generated/MiscellaneousConfigTable/MiscellaneousConfigTable.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { dateNumber } from '#protocol/calendar.ts';
import type { Message } from '#protocol/messages.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { takesVideos } from './makeUp.ts';
import { initMonthCalendar, isSigned, SignState, signStateOf, today } from './month.ts';
import { SignInFillDialog } from './SignInFillDialog.ts';
import { SignInSelectDialog } from './SignInSelectDialog.ts';
import { type SignDay, SignRewardItem } from './SignRewardItem.ts';

declare global {
  interface ApcMembers {
    SignInDialog: typeof SignInDialog;
  }
}

type Record = Message<'common', 'S2C_VIZ_AND_MANAGE_CHECK_IN'>;

export enum CheckIn {
  Today = 1,
  MakeUpByVideo,
  MakeUp,
  Again,
  Box,
}

const FAILED = '数据请求错误';
/** The number of the daily task that counts the video. */
const DAILY_SIGN = 1;
const SHAKE_SECONDS = 0.08;
const CELLS_BEFORE_TODAY = 2;
const RED_POINT = 12;
const IN_MONTH = 0x7a564e;
const OUTSIDE = 0x99837f;
const WHITE = 0xffffff;
const { reportName } = BiReportName;

export const showSignReward = (propInfo: Message<'common', 'S2C_CHECK_IN'>['reward']): void =>
  ManorRewardDialog.showUI({ propInfo, target: 'dailySign' });

/** The monthly sign-in: a reward for each day, and boxes for several days. Closing the dialog signs in for today. */
export class SignInDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].signinDialog.prefab.signInDialog;

  @bind(Label) lbl_value!: Label;
  @bind(Node) btn_close!: Node;
  @bind(ProgressBar) pro_reward!: ProgressBar;
  @bind(Node) scale!: Node;
  @bind(Node) boxes!: Node;
  @bind(RichText) label_monthSign!: RichText;
  @bind(Node) nd_tip!: Node;
  @bind(Node) nd_tipReward!: Node;
  @bind(Node) tip_mask!: Node;
  @bind(Node) btn_calendar!: Node;
  @bind(Node) btn_calender_close!: Node;
  @bind(Node) kalendar!: Node;
  @bind(Label, 'kalendar/title') lbl_month!: Label;
  @bind(Node) lay_date!: Node;
  @bind(Node) dateItem!: Node;
  @bind(List) rewardList!: List;
  @bind(Node) btn_fill!: Node;
  @bind(Label) lbl_fillCnt!: Label;
  @bind(Node) btn_sign!: Node;
  @bind(Node) btn_vedio!: Node;
  @bind(Node) btn_no!: Node;

  _data: Record | null = null;
  dynamicInfo: Record['actInfo'] = [];
  weekInfo: Record['weekInfo'] = [];
  monthInfo: Record['monthInfo'] = [];
  dates: number[] = [];
  /**
   * How many missed days the player can still sign for a video this month, and the second claims of today. The dialogs for
   * missed days share this array.
   */
  supplementInfo: number[] = [0, 0];
  totalSignDay = 0;
  signRewardList: SignDay[] = [];
  readonly chineseNum = ['', '一', '二', '三', '四', '五', '六', '七', '八', '九', '十', '十一', '十二'];
  isAlreadyClick = false;
  /** The request that is under way. */
  private claim: Promise<unknown> | null = null;
  private signing: Promise<void> | null = null;
  private isLeaving = false;

  override onInit(): void {
    this._onEvent();
  }

  _onEvent(): void {
    this.retainer.on('LEAVE_SIGN_IN', () => ui.close(this));
    const taps: [Node, () => unknown][] = [
      [this.btn_close, this._onClickClose],
      [this.btn_sign, this._onClickSign],
      [this.btn_vedio, this._onClickVedioAgainSign],
      [this.btn_no, () => toast.show('明日再来')],
      [this.btn_fill, this._onClickFillSign],
      [this.btn_calendar, this._onClickCalendar],
      [this.btn_calender_close, () => (this.kalendar.active = false)],
      [this.tip_mask, this.hideTip],
    ];
    for (const [node, action] of taps) onTap(node, () => action.call(this), this);
    this.boxes.children.forEach((box, index) => onTap(box, () => this._onClickBoxs(index), this));
    this.dateItem.removeFromParent();
    onNewDay(this, this.renew);
  }

  private readonly renew = async (): Promise<void> => {
    await this.claim;
    await this.onAsync();
    if (this.isValid) this.onOpen();
  };

  override async onAsync(): Promise<void> {
    this._data = (await socketSend.getVizAManorCheckInData()) ?? (await socketSend.getVizAManorCheckInData());
  }

  override onOpen(): void {
    BiReportMgr.reportEvent(reportName.sginIn_exposure);
    if (!this._data) {
      toast.show(FAILED);
      return;
    }
    const { actInfo, weekInfo, monthInfo, dates, supplementInfo } = this._data;
    this.dynamicInfo = actInfo;
    this.weekInfo = weekInfo;
    this.monthInfo = monthInfo ?? [];
    this.supplementInfo = supplementInfo;
    this.dates = dates;
    this.totalSignDay = dates.length;
    this.lbl_value.string = String(miscellaneousConfigTable.getData()?.signToltalValue ?? '');
    this._initBtnUI();
    this._initRewardUI();
    this.refreshSignRewardList(true);
    this.refreshSignRedPoint();
  }

  private refresh(): void {
    if (!this._data || !this.isValid) return;
    this.totalSignDay = this.dates.length;
    this._initRewardUI();
    this._initBtnUI();
    this.refreshSignRewardList();
    this.refreshSignRedPoint();
  }

  // ---- buttons

  private get missedDays(): SignDay[] {
    return this.signRewardList.filter(({ signState }) => signState === SignState.Missed);
  }

  private get isTodaySigned(): boolean {
    return isSigned(this.dates, today().day);
  }

  _initBtnUI(): void {
    const hasMissed = this.daysOfMonth().some((day) => signStateOf(this.dates, day) === SignState.Missed);
    if (hasMissed) Gray.unsetAllChilds(this.btn_fill);
    else Gray.setAllChilds(this.btn_fill);
    this.lbl_fillCnt.node.active = takesVideos();
    this.lbl_fillCnt.string = `本月剩余视频补签：${this.supplementInfo[0]}次`;
    const isSignedToday = this.isTodaySigned;
    const again = isSignedToday ? this.secondClaim() : null;
    this.btn_sign.active = !isSignedToday;
    this.btn_vedio.active = again === 'open';
    this.btn_no.active = again === 'over';
    if (this.btn_no.active) Gray.setAllChilds(this.btn_no);
  }

  private secondClaim(): 'open' | 'over' | null {
    if (isThisPfid([NO_SECOND_CLAIM]) || this.supplementInfo[1]! >= 1) return 'over';
    return hasVideos() ? 'open' : null;
  }

  private daysOfMonth(): number[] {
    return initMonthCalendar(6, false)
      .flat()
      .filter((day) => day > 0);
  }

  // ---- the boxes of the month

  _initRewardUI(): void {
    const { dynamicInfo, totalSignDay, pro_reward } = this;
    this.label_monthSign.string = `本月签到 <size=42><color=#e4573f>${totalSignDay}</c></size> 天`;
    const last = dynamicInfo.at(-1)?.sumDay ?? 1;
    const unit = pro_reward.node.width / last;
    pro_reward.progress = totalSignDay / last;
    this.boxes.children.forEach((box, index) => {
      const entry = dynamicInfo[index];
      const mark = this.scale.children[index]!;
      box.active = mark.active = entry !== undefined;
      if (!entry) return;
      box.x = mark.x = entry.sumDay * unit;
      NodeTool.setLabelForChild(mark, entry.sumDay);
      this.showBox(box, entry);
    });
  }

  private showBox(box: Node, { getState, sumDay }: Record['actInfo'][number]): void {
    stopTweens(box);
    box.angle = 0;
    const isReady = !getState && this.totalSignDay >= sumDay;
    NodeTool.setActivity(box.getChildByName('received'), getState);
    NodeTool.setActivity(box.getChildByName('light'), isReady);
    if (!isReady) return;
    tween(box)
      .to(SHAKE_SECONDS, { angle: 0 })
      .to(SHAKE_SECONDS, { angle: -5 })
      .to(SHAKE_SECONDS, { angle: 5 })
      .repeatForever()
      .start();
  }

  async _onClickBoxs(index: number): Promise<void> {
    const box = this.dynamicInfo[index];
    if (!box || box.getState) return;
    if (this.totalSignDay < box.sumDay) {
      this.showTip(index);
      return;
    }
    const reply = await this.send(CheckIn.Box, 0, box.sumDay);
    if (!reply) return;
    BiReportMgr.reportSignDaymicReward({ reward_num: box.sumDay });
    showSignReward(reply.reward);
    box.getState = true;
    if (!this.isValid) return;
    this._initRewardUI();
    this.refreshSignRedPoint();
  }

  private showTip(index: number): void {
    const { reward } = this.dynamicInfo[index]!;
    const box = this.boxes.children[index]!;
    this.nd_tip.x = this.boxes.x + box.x;
    this.pointTip(this.nd_tip.x > 0 ? -1 : 1, reward.length);
    this.nd_tip.active = this.tip_mask.active = true;
    this.nd_tipReward.children.forEach((cell, at) => {
      const good = reward[at];
      cell.active = good !== undefined;
      if (!good) return;
      showGood(cell.getChildByName('icon')!, good, this.retainer);
      const { name } = ConfigMgr.getConfigInfo(GoodKind.Item, good.id);
      NodeTool.setLabel(cell.getChildByName('lbl_desc'), `${name}x${calcValueZh(good.cnt)}`);
    });
  }

  /** Points the bubble towards the middle of the dialog. */
  private pointTip(side: 1 | -1, count: number): void {
    const bubble = this.nd_tip.children[0]!;
    const picture = bubble.children[0]!;
    const width = Math.max(2, count) * TIP_CELL + 40;
    picture.width = width + 28;
    picture.scaleX = side;
    bubble.x = side * (width / 2 - 40);
  }

  private hideTip(): void {
    this.nd_tip.active = this.tip_mask.active = false;
  }

  // ---- the strip of days

  refreshSignRewardList(scrollsToToday = false): void {
    const useMonth = isKSong() && this.monthInfo.length > 0;
    this.signRewardList = initMonthCalendar(6, false).flatMap((row) =>
      row.flatMap((day, column) => {
        if (day === 0) return [];
        const gift = useMonth ? this.monthInfo[day - 1] : this.weekInfo[column];
        const signState = signStateOf(this.dates, day);
        return [{ day, week: column + 1, reward: gift?.reward ?? [], selec: false, signState }];
      }),
    );
    this.rewardList.numItems = this.signRewardList.length;
    if (scrollsToToday) this.rewardList.scrollTo(today().day - 1 - CELLS_BEFORE_TODAY);
  }

  onSignRewardListRender(row: Node, index: number): void {
    const day = this.signRewardList[index]!;
    row.getComponent(SignRewardItem)!.InitUI(day, today().day, this.openMakeUp);
    onTap(row, () => this.onDay(day), this);
  }

  private onDay({ day, signState }: SignDay): void {
    if (day !== today().day) return;
    if (signState === SignState.Signed) toast.show('今日已签到');
    else void this._onClickSign();
  }

  // ---- signing

  /** Sends one request at a time. */
  private async send(kind: CheckIn, date?: number, box?: number): Promise<Message<'common', 'S2C_CHECK_IN'> | null> {
    if (this.claim) return null;
    const claim = (this.claim = socketSend.getVizAManorFillCheckIn(kind, date as number, box));
    const reply = await claim;
    this.claim = null;
    if (!reply) toast.show(FAILED);
    return reply;
  }

  /** A second call gets the promise of the running request. */
  _onClickSign(): Promise<void> {
    return (this.signing ??= this.signToday().finally(() => (this.signing = null)));
  }

  private async signToday(): Promise<void> {
    if (this.isTodaySigned) return;
    const reply = await this.send(CheckIn.Today);
    if (!reply) return;
    BiReportMgr.reportEvent(reportName.signIn_sign_click);
    showSignReward(reply.reward);
    this.addDate(today().day);
  }

  private addDate(day: number): void {
    const { year, month } = today();
    this.dates.push(dateNumber({ year, month, day }));
    this.refresh();
  }

  async _onClickVedioAgainSign(): Promise<void> {
    if (this.isAlreadyClick) return;
    this.isAlreadyClick = true;
    const way = await watchVideo();
    this.isAlreadyClick = false;
    if (way === null) return;
    const reply = await this.send(CheckIn.Again);
    if (!reply) return;
    BiReportMgr.reportEvent(reportName.signIn_vedio_sign_click);
    void dotDateTaskDo(way, DAILY_SIGN);
    showSignReward(reply.reward);
    // The day may have changed during the video.
    if (this.isTodaySigned) this.supplementInfo[1]!++;
    if (this.isValid) this._initBtnUI();
  }

  async _onClickClose(): Promise<void> {
    if (this.isLeaving) return;
    this.isLeaving = true;
    await this.claim;
    await this._onClickSign();
    if (this.isValid) this.onClickClose();
  }

  override onClickMask(): void {
    if (this.touchMask) void this._onClickClose();
  }

  // ---- making up

  private readonly fillSignCb = (day: number): void => this.addDate(day);
  private readonly fillSignFreeCb = (day: number): void => {
    this.supplementInfo[0] = Math.max(0, this.supplementInfo[0]! - 1);
    this.addDate(day);
  };

  private readonly openMakeUp = ({ day, reward, signState }: SignDay): void => {
    const { year, month, day: thisDay } = today();
    void ui.waitsOpen(SignInFillDialog, {
      day,
      dayData: [month, thisDay, year],
      cost: Number(this._data!.BaseConsume[0]?.cnt),
      reward,
      signState,
      supplementInfo: this.supplementInfo,
      fillSignCb: () => this.fillSignCb(day),
      fillSignFreeCb: () => this.fillSignFreeCb(day),
    });
  };

  _onClickFillSign(): void {
    const dataList = this.missedDays;
    if (dataList.length === 0) {
      toast.show(this._data ? '当月已全部签到，无需进行补签' : FAILED);
      return;
    }
    const { supplementInfo, fillSignCb, fillSignFreeCb } = this;
    const { BaseConsume } = this._data!;
    void ui.waitsOpen(SignInSelectDialog, { supplementInfo, dataList, BaseConsume, fillSignCb, fillSignFreeCb });
  }

  // ---- the calendar

  _onClickCalendar(): void {
    this.kalendar.active = true;
    this.lbl_month.string = `${this.chineseNum[today().month]}月签到`;
    this.retainer.scheduleOnce(() => this.fillCalendar(), 0);
  }

  private fillCalendar(): void {
    const days = initMonthCalendar().flat();
    const from = days.indexOf(1);
    const until = days.indexOf(1, 7);
    this.lay_date.destroyAllChildren();
    days.forEach((day, index) => {
      const cell = instantiate(this.dateItem);
      const isInside = index >= from && index < until;
      const isToday = isInside && day === today().day;
      const label = cell.getChildByName('lbl_date')!;
      NodeTool.setLabel(label, day);
      label.color = isToday ? WHITE : isInside ? IN_MONTH : OUTSIDE;
      NodeTool.setActivity(cell.getChildByName('nd_curDate'), isToday);
      NodeTool.setActivity(cell.getChildByName('sign'), isInside && isSigned(this.dates, day));
      this.lay_date.addChild(cell);
    });
  }

  /** Updates the red point: today's reward or a box can be claimed. */
  refreshSignRedPoint(): void {
    const hasBox = this.dynamicInfo.some(({ getState, sumDay }) => !getState && this.totalSignDay >= sumDay);
    const state = !this.isTodaySigned || hasBox ? 1 : 0;
    user.redPointStatus.newSignRed = state;
    const dot = farm.manor?.RedDotMgr?.get(RED_POINT);
    if (dot) dot.state = state;
  }
}

const TIP_CELL = 112;
/** The channel without a second claim. */
const NO_SECOND_CLAIM = ChannelType.Steam;

apc.defineVar('SignInDialog', SignInDialog);
