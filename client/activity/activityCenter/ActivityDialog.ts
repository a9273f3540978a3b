import { bind, bindAll, type Node, Node as NodeType, Prefab, ScrollView } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { serverSeconds } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { exists } from '#client/src/common/exists.ts';
import { isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { redDotCfg } from '#client/src/common/redPoint/RedDotCfg.ts';
import { pageIn } from '#client/src/common/visual/pageHolder.ts';
import { scrollTo } from '#client/src/common/visual/scrollTo.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { isWebDeveloper } from '#client/src/framework/sdk/base/utils/guard.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { DailyGiftDt } from '../dailyGift/DailyGiftData.ts';
import { welFareDialog } from '../welfare/welFareDialog.ts';
import { ActivityArea, LadderMode } from './ActivityArea.ts';
import { ActivitySkyWildArea } from './ActivitySkyWildArea.ts';
import { ActivitySkyWildPokerArea } from './ActivitySkyWildPokerArea.ts';
import { ActivitySpringWalfare } from './ActivitySpringWalfare.ts';
import { NoticeArea } from './NoticeArea.ts';
import { ScoreExchangeArea } from './ScoreExchangeArea.ts';

declare global {
  interface Doors {
    ActivityDialog?: typeof ActivityDialog;
  }
}

export enum titleType {
  activity,
  notice,
}

type Route = AssetRoute<Prefab>;
interface Slot {
  route: Route;
  /** Runs each time the page is shown. */
  start(page: Node): unknown;
  /** Whether the activity runs now. Without it, the page is a notice. */
  isOffered?: () => boolean;
  /** Whether the notice is shown now. */
  isNotice?: () => boolean;
  hasNews?: () => boolean;
}

/** The daily gifts, whose page has a class of its own. */
interface DailyGifts {
  isDialog: boolean;
  pageOnOpen(): unknown;
}

const { prefab } = R['activity-assets'].activityCenter;
const later = (...path: string[]): Route => R['activity-assets'].intoRes(Prefab, ...path);

const FOLLOW = 2;
const RECHARGE_DAYS = 4;
const SPENDING = 5;
const SCORE = 6;
const FIRST_NOTICE = 7;
const DAILY_GIFTS = 13;

const always = (): boolean => true;

const isWithin = ({ startTime, endTime }: { startTime: number; endTime: number }): boolean =>
  startTime < serverSeconds() && serverSeconds() < endTime;

/** The activity centre: activities with a page each, and notices. It opens on the page with the given number. */
export class ActivityDialog extends UIDialog {
  static override PrefabRoute = prefab.activityNewDialog;

  declare extra: number | null;

  @bind(NodeType) btn_close!: Node;
  @bind(ScrollView) sv_tag!: ScrollView;
  /** The tabs. */
  @bindAll(NodeType, 'sv_tag/view/content') activity_item!: Node[];
  @bindAll(NodeType) activity_page!: Node[];
  @bind(NodeType) btn_activity!: Node;
  @bind(NodeType) btn_notice!: Node;
  @bind(NodeType) title_center!: Node;
  @bind(NodeType) title_notice!: Node;
  nowTitleType = titleType.activity;
  curSelect = -1;
  lastSelect = -1;
  firstSelect = -1;
  newHandIndex: number | null = null;
  /** Activities that run only for some time. */
  isActivity4 = false;
  isActivity5 = false;
  isActivity6 = false;
  isApp = false;

  private readonly slots: Readonly<Record<number, Slot>> = {
    [FOLLOW]: {
      route: prefab.attentionGift5,
      start: startFollowGift,
      // The plain web page has the same channel number, but no account to follow.
      isOffered: () => isThisPfid([ChannelType.WechatGame]) && !isWebDeveloper(),
    },
    [LadderMode.Ever]: {
      route: prefab.activityArea,
      start: (page) => this.startLadder(page, LadderMode.Ever),
      isOffered: () => !SwitchControl.isReviewed,
      hasNews: () => user.allRechState === 1,
    },
    [RECHARGE_DAYS]: {
      route: prefab.activityArea,
      start: (page) => this.startLadder(page, LadderMode.Recharge),
      isOffered: () => !SwitchControl.isReviewed && this.isActivity4,
      hasNews: () => user.rechWelState === 1,
    },
    [SPENDING]: {
      route: prefab.activityArea,
      start: (page) => this.startLadder(page, LadderMode.Spending),
      isOffered: () => !SwitchControl.isReviewed && this.isActivity5,
      hasNews: () => user.dayCousumeState === 1,
    },
    [SCORE]: {
      route: prefab.scoreExchangeArea,
      start: (page) => page.getComponent(ScoreExchangeArea)!.onOpen(),
      isOffered: () => !SwitchControl.isReviewed && this.isActivity6,
      hasNews: () => user.scoreExchState === 1,
    },
    [FIRST_NOTICE]: notice(1),
    8: notice(2, () => !SwitchControl.isReviewed),
    9: notice(3),
    10: {
      route: prefab.activitySkyWildArea,
      start: (page) => page.getComponent(ActivitySkyWildArea)!.onOpen(),
      isOffered: () => SwitchControl.skyWildActiveShow === 1,
      hasNews: () => user.redPointStatus.laiziTaskCount > 0,
    },
    11: {
      route: prefab.actSpringWalfare,
      start: (page) => page.getComponent(ActivitySpringWalfare)!.init(),
      isOffered: () => SwitchControl.springWelfare === 1,
    },
    12: {
      route: prefab.ActivitySkyWildPokerArea,
      start: (page) => page.getComponent(ActivitySkyWildPokerArea)!.onOpen(),
      isOffered: () => SwitchControl.skyWildPokerOpen === 1,
      hasNews: () => redDotCfg.skyWildPokerRedState === 1,
    },
    [DAILY_GIFTS]: {
      route: later('dailyGift', 'prefab', 'DailyGiftPage'),
      start: startDailyGifts,
      isOffered: always,
      hasNews: () => DailyGiftDt.checkDailyGiftRedPoint(),
    },
    14: notice(4),
  };

  override onInit(): void {
    this.retainer.on('S2C_ACTIV_REDDOT_TIP', this.updateRedPoint, this);
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_activity, () => this.onTitle(titleType.activity), this);
    onTap(this.btn_notice, () => this.onTitle(titleType.notice), this);
    this.activity_item.forEach((tab, slot) => {
      onTap(tab, () => this._clickItem(slot, true, true), this);
      NodeTool.setActivity(tab.getChildByName('select_bg'), false);
    });
    for (const page of this.activity_page) page.active = false;
    this.isApp = game.ISAPP === 1;
    this.firstSelect = DAILY_GIFTS;
    // First in the list, so that the player sees which tab is open.
    this.activity_item[DAILY_GIFTS]!.siblingIndex = 0;
  }

  override onOpen(): void {
    this.newHandIndex = this.extra || null;
    this._updateBtnState(titleType.activity);
    if (!this.isApp) void this.updateBtnTimeState();
    this.echo(() => this.updateRedPoint());
  }

  // ---- activities or notices

  private onTitle(title: titleType): void {
    this._updateBtnState(title);
  }

  _updateBtnState(title: titleType): void {
    const isActivity = title === titleType.activity;
    this.nowTitleType = title;
    NodeTool.setActivity(this.btn_activity.getChildByName('pitchOn'), isActivity);
    NodeTool.setActivity(this.btn_notice.getChildByName('pitchOn'), !isActivity);
    this.title_center.active = isActivity;
    this.title_notice.active = !isActivity;
    this.showTabs();
    if (!isActivity) {
      this._clickItem(FIRST_NOTICE, false, false);
      return;
    }
    const slot = this.newHandIndex ?? this.firstSelect;
    this.newHandIndex = null;
    this._clickItem(slot, false, false);
    this.revealTab();
  }

  private revealTab(): void {
    const tab = this.activity_item[this.curSelect];
    if (tab) scrollTo(this.sv_tag, tab);
  }

  private showTabs(): void {
    const isActivity = this.nowTitleType === titleType.activity;
    this.activity_item.forEach((tab, index) => {
      const slot = this.slots[index];
      const isShown = isActivity ? slot?.isOffered : slot?.isNotice;
      tab.active = Boolean(slot && isShown?.() && exists(slot.route));
    });
  }

  /** Hides the tabs of activities that are over. */
  async updateBtnTimeState(): Promise<void> {
    if (SwitchControl.isReviewed) return;
    const recharge = await socketSend.getDayAccrualRewInfo();
    if (!this.isValid || !this.node.active) return;
    if (recharge) this.isActivity4 = isWithin(recharge);
    this.showTabs();
    const spending = await socketSend.getDayCousumeRewInfo();
    if (!this.isValid || !this.node.active) return;
    if (spending) this.isActivity5 = this.isActivity6 = isWithin(spending);
    this.showTabs();
    // Its tab may have moved down.
    this.revealTab();
  }

  updateRedPoint(): void {
    for (const [index, { hasNews }] of Object.entries(this.slots)) {
      if (hasNews) NodeTool.setActivity(this.activity_item[Number(index)]!.getChildByName('red_point'), hasNews());
    }
  }

  // ---- pages

  _clickItem(slot: number, withSound: boolean, isTap: boolean): void {
    if (withSound) playClickAudio();
    if (slot === this.curSelect) {
      if (!isTap) void this.showPage(slot);
      return;
    }
    const before = this.curSelect;
    this.curSelect = slot;
    NodeTool.setActivity(this.activity_item[slot]?.getChildByName('select_bg'), true);
    void this.showPage(slot);
    NodeTool.setActivity(this.activity_item[before]?.getChildByName('select_bg'), false);
    NodeTool.setActivity(this.activity_page[before], false);
    this.lastSelect = slot;
  }

  async showPage(index: number): Promise<void> {
    const [holder, slot] = [this.activity_page[index], this.slots[index]];
    if (!holder || !slot) return;
    holder.active = true;
    const page = await pageIn(this, holder, slot.route, '网络开小差了,请重试');
    if (page) slot.start(page);
  }

  /** The ladders share the push with their rewards, so only the one that was opened last listens. */
  private startLadder(page: Node, mode: LadderMode): void {
    for (const slot of [LadderMode.Ever, LadderMode.Recharge, LadderMode.Spending]) {
      if (slot !== mode) this.activity_page[slot]!.children[0]?.getComponent(ActivityArea)?.offEvent();
    }
    void page.getComponent(ActivityArea)!.onOpen(mode);
  }
}

function notice(number: number, isNotice = always): Slot {
  return { route: prefab.noticeArea, start: (page) => page.getComponent(NoticeArea)!.onOpen(number), isNotice };
}

function startFollowGift(page: Node): void {
  BiReportMgr.replaceTipsReport({ rData: BiReportName.reportName.click_hall_function, tipStr: ['活动-关注有礼icon'] });
  page.getComponent(welFareDialog)!.onOpen();
}

function startDailyGifts(page: Node): void {
  const gifts = page.getComponent('DailyGiftDialogNew') as unknown as DailyGifts | null;
  if (!gifts) return;
  gifts.isDialog = false;
  gifts.pageOnOpen();
}

apc.defineVar('ActivityDialog', ActivityDialog);
