import {
  bind,
  bindAll,
  instantiate,
  Label,
  Node,
  type Prefab,
  ProgressBar,
  stopTweens,
  tween,
  type Vec2,
} from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { secondeTime2DHMS } from '#client/framework/shared/utils/times.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { ask } from '#client/src/net/ask.ts';
import { logger } from '#engine/log.ts';
import { onNewDay } from '../../common/newDay.ts';
import { ConfigMgr } from '../../config/ConfigMgr.ts';
import BiReportMgr from '../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../framework/BI_report/BiReportName.ts';
import { BarRun, ProgressBarAni } from '../../framework/list/ProgressBarAni.ts';
import { manorPassRewardConfigTable } from '../../generated/ManorPassRewardConfigTable/ManorPassRewardConfigTable.ts';
import { RedDotId } from '../core/RedDot/RedDotManager.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { ManorPassBuyLvDialog } from './ManorPassBuyLvDialog.ts';
import { manorPassHelper, PassTaskType } from './ManorPassHelper.ts';
import { type PassPage, showItem, showPrivilege } from './page.ts';
import { TipBubble } from './TipBubble.ts';

const log = logger('farm');

declare global {
  interface HubEvents {
    /** The dialog has shown a new level. */
    MANOR_PASS_LEVELUPDATE: [];
  }
}

const DAY_SECONDS = 86_400;
/** Index of the page of tasks. */
const TASKS = 1;
const PRIZE_SIZE = 84;
const ICONS = 3;
/** Seconds of the animation of points that fly into the bar. */
const Flight = { apart: 0.1, drop: 0.1, fly: 0.4 } as const;

enum BarState {
  Idle,
  Flying,
  Running,
}

/** The pass of the season: level and points, with pages for rewards, tasks and privileges. */
export class ManorPassView extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_pass.view.ManorPassView;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_help!: Node;
  @bind(Node) btn_buyLv!: Node;
  @bind(Node) nd_page!: Node;
  @bind(Label) lbl_time!: Label;
  @bind(Label) lbl_exp!: Label;
  @bind(Label) lbl_level!: Label;
  @bind(ProgressBar) pb_exp!: ProgressBar;
  @bind(ProgressBarAni) barRun!: ProgressBarAni;
  @bind(Label) lbl_top!: Label;
  @bind(Label) lbl_prize!: Label;
  @bind(Node) sp_prize!: Node;
  @bind(Node) nd_flyTo!: Node;
  @bind(Node) nd_fly!: Node;
  @bindAll(Node, 'nd_tabs') tabs!: Node[];
  @bindAll(TipBubble, 'nd_bubbles') bubbles!: TipBubble[];
  pfb_point: Prefab | null = null;

  /** Seconds left in the season. */
  remainingTime = 0;
  progressAniState = BarState.Idle;
  readonly pageMap = new Map<number, Node>();
  /** True when the season's data has loaded, which pages and prices need. */
  private isLoaded = false;
  private selected = -1;
  private readonly flyPool: Node[] = [];
  private rules: Node | null = null;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_help, () => this.showRules(), this);
    onTap(this.btn_buyLv, () => this.onceLoaded(() => this.buyLevels()), this);
    this.tabs.forEach((tab, at) => onTap(tab, () => this.onceLoaded(() => this.select(at, true)), this));
    manorPassHelper.onServerMessage();
    manorPassHelper.loadPrivilegeData();
    this.echo(() => {
      const { reward, task } = manorPassHelper.pageRedPoint;
      [reward, task].forEach((isLit, at) =>
        NodeTool.setActivity(this.tabs[at]?.getChildByName('red_point'), isLit === 1),
      );
    });
    // The page of tasks renews itself.
    onNewDay(this, () => this.selected === TASKS || this.renew());
  }

  override onOpen(): void {
    void this.fetch();
    this.showBuyButton();
    BiReportMgr.reportEvent(BiReportName.reportName.manor_pass_exposure);
  }

  override onClose(): void {
    manorPassHelper.offServerMessage();
    farm.manor?.RedDotMgr.set(RedDotId.pass, manorPassHelper.checkPassRedPoint());
  }

  /** If loading has failed, a tap retries it. */
  private onceLoaded(act: () => void): void {
    if (this.isLoaded) act();
    else void this.fetch();
  }

  private async fetch(): Promise<void> {
    if (!(await ask(this, () => manorPassHelper.getPassMainInfo(), manorPassHelper.getRewardErrCode))) return;
    this.isLoaded = true;
    this.showSeason();
    this.select(0);
    manorPassHelper.loadTaskDataFormTaskType(PassTaskType.Farm, true);
    manorPassHelper.loadTaskDataFormTaskType(PassTaskType.Cards, true);
    manorPassHelper.checkIsHaveTaskReward();
  }

  /** Loads the pass again, because a new season may have begun. */
  private async renew(): Promise<void> {
    const info = await manorPassHelper.getPassMainInfo();
    if (!this.isValid || !this.isLoaded || info?.errCode !== 0) return;
    this.showSeason();
    void this.showPage(this.selected);
  }

  // ---- header

  /** Shows the season's current data. */
  showSeason(): void {
    manorPassHelper.loadRewardDataFormJson();
    manorPassHelper.loadPrivilegeData();
    this.showPoints();
    this.countDown();
    this.showLevel();
    this.showPrize();
  }

  private readonly countDown = (): void => {
    const left = manorPassHelper.endTime - farm.manor!.serverTime;
    this.remainingTime = left;
    this.lbl_time.string = left > 0 ? secondeTime2DHMS(left) : '0秒';
    if (left > 0 && left < DAY_SECONDS) this.scheduleOnce(this.countDown, 1);
  };

  private showPrize(): void {
    const { levelMax, rewardMap } = manorPassHelper;
    const { privilegeRewardId = -1, hReward: [item] = [] } = rewardMap.get(levelMax) ?? {};
    this.lbl_top.string = `${levelMax}级大奖`;
    if (privilegeRewardId !== -1) {
      this.lbl_prize.string = manorPassHelper.getPrivilegeDataFormId(privilegeRewardId)?.effectName ?? '';
      showPrivilege(this.sp_prize, privilegeRewardId, PRIZE_SIZE, this.retainer);
    } else if (item) {
      this.lbl_prize.string = ConfigMgr.getConfigInfo(item.type, item.id).name ?? '';
      showItem(this.sp_prize, null, item, PRIZE_SIZE, this.retainer);
    }
  }

  /** Filled part of the bar. It is full at the last level. */
  private get share(): number {
    const { now, max } = manorPassHelper.nowExp;
    return max > 0 ? now / max : 1;
  }

  private showPoints(): void {
    manorPassHelper.updateNowExp();
    this.pb_exp.progress = this.share;
    this.showValue();
  }

  /** No numbers at the last level. */
  private showValue(): void {
    const { now, max, tempNow, tempMax } = manorPassHelper.nowExp;
    const needed = tempMax ?? max;
    this.lbl_exp.string = needed > 0 ? `${tempNow ?? now}/${needed}` : '';
  }

  private showLevel(isNew = false): void {
    manorPassHelper.updateLevel();
    this.lbl_level.string = String(manorPassHelper.nowLevel);
    if (isNew) events.emit('MANOR_PASS_LEVELUPDATE');
    this.showBuyButton();
  }

  refreshLevel(): void {
    log.info('manorPassView refreshLevel');
    this.showLevel(true);
    this.showPoints();
  }

  get isTop(): boolean {
    return manorPassHelper.reached.level >= manorPassRewardConfigTable.getMaxlevel();
  }

  private showBuyButton(): void {
    if (this.isTop) Gray.setAllChilds(this.btn_buyLv);
    else Gray.unsetAllChilds(this.btn_buyLv);
  }

  private buyLevels(): void {
    playClickAudio();
    if (this.isTop) toast.show('已达最大等级');
    else void ui.waitsOpen(ManorPassBuyLvDialog, { pass: this });
  }

  private async showRules(): Promise<void> {
    if (!this.rules) {
      const { value: prefab } = await this.retainer.load(R['manor-otherPre'].view_pass.view.ManorRulesView);
      if (!this.isValid || this.rules) return;
      if (!prefab) {
        toast.show('规则界面加载失败，请重试');
        return;
      }
      const rules = instantiate(prefab);
      this.rules = rules;
      this.node.addChild(rules);
      NodeTool.onTouchEnd(rules, () => (rules.active = false), this);
    }
    this.rules.active = true;
  }

  // ---- pages

  private select(index: number, isTapped = false): void {
    if (isTapped) playClickAudio();
    if (index === this.selected) return;
    for (const bubble of this.bubbles) bubble.hide();
    NodeTool.setActivity(this.pageMap.get(this.selected), false);
    this.selected = index;
    this.tabs.forEach((tab, at) => NodeTool.setActivity(tab.getChildByName('select_bg'), at === index));
    void this.showPage(index);
  }

  private async showPage(index: number): Promise<void> {
    let page = this.pageMap.get(index);
    if (!page) {
      const { value: prefab } = await this.retainer.load(manorPassHelper.cfg_dyPageUrl[index]!);
      if (!this.isValid || this.selected !== index || this.pageMap.has(index)) return;
      if (!prefab) {
        this.selected = -1;
        return;
      }
      page = instantiate(prefab);
      this.pageMap.set(index, page);
      page.zIndex = index;
      this.nd_page.addChild(page);
    }
    page.active = true;
    const own = page.components.find((part) => 'initTipsNode' in part) as unknown as PassPage;
    own.initTipsNode(this.bubbles[index]!);
    own.onOpen();
  }

  // ---- flying points

  /** Lets points fly from this position into the bar. The bar moves after they have arrived. */
  flyExp(from: Vec2): void {
    if (this.progressAniState === BarState.Idle) this.progressAniState = BarState.Flying;
    const start = this.nd_fly.toLocal(from);
    const end = this.nd_fly.toLocal(this.nd_flyTo.toWorld());
    for (let at = 0; at < ICONS; at++) {
      const icon = this.flyPool.pop() ?? instantiate(this.pfb_point!);
      if (!icon.parent) this.nd_fly.addChild(icon);
      stopTweens(icon);
      icon.active = false;
      icon.setPosition(start.x, start.y);
      tween(icon)
        .delay(Flight.apart * at)
        .set({ active: true })
        .to(Flight.drop, { x: start.x - 5, y: start.y - 5 })
        .to(Flight.fly, end, { easing: 'sineIn' })
        .call(() => {
          icon.active = false;
          this.flyPool.push(icon);
          if (at === ICONS - 1) this.updateNewProgress();
        })
        .start();
    }
  }

  /** Moves the bar to the pending points. If a new level was reached, the bar fills up first and starts again. */
  updateNewProgress(): void {
    if (this.progressAniState === BarState.Running) return;
    this.progressAniState = BarState.Running;
    const { nowLevel, tempLevel, nowExp, getTaskRewardAniTime: time } = manorPassHelper;
    const { now, max } = { now: nowExp.tempNow ?? nowExp.now, max: nowExp.tempMax ?? nowExp.max };
    const target = max > 0 ? now / max : 1;
    const isHigher = (tempLevel ?? nowLevel) !== nowLevel;
    const end = (): void => {
      this.showValue();
      manorPassHelper.updateNowExp();
      if (!isHigher) this.showLevel(true);
    };
    const wrap = (): void => {
      this.showValue();
      this.showLevel(true);
      this.popLevel();
    };
    const mode = isHigher ? BarRun.Around : BarRun.Straight;
    this.barRun.playProgressAni(mode, this.pb_exp.progress, target, time, end, wrap);
  }

  private popLevel(): void {
    const { node } = this.lbl_level;
    stopTweens(node);
    node.scale = 1;
    tween(node).to(0.12, { scale: 1.5 }, { easing: 'sineOut' }).to(0.25, { scale: 1 }, { easing: 'backOut' }).start();
  }

  /** @outside */
  checkFlyIsInterrupt(): void {
    if (this.progressAniState === BarState.Idle) this.updateNewProgress();
  }
}

skipManager.registerForUILayer(SkipID.ManorPassView, ManorPassView);
