import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { canPay } from '#client/core/data/purse.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { centreFew } from '#client/framework/list/centreFew.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { showGood } from '#client/src/common/showGood.ts';
import BiReportMgr from '../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../framework/BI_report/BiReportName.ts';
import {
  manorPassRewardConfigTable,
  type PassReward,
} from '../../generated/ManorPassRewardConfigTable/ManorPassRewardConfigTable.ts';
import { InsufficientCashDialog } from '../view_warehouse/InsufficientCashDialog.ts';
import { ManorPassBuyLvItem } from './ManorPassBuyLvItem.ts';
import { manorPassHelper, RewardState, Track } from './ManorPassHelper.ts';
import type { ManorPassView } from './ManorPassView.ts';

declare global {
  interface ApcMembers {
    ManorPassBuyLvDialog?: typeof ManorPassBuyLvDialog;
  }
}

const REPEAT_SECONDS = 0.5;
const PICTURE_SIZE = 40;

/** An item with its amount, or a privilege. */
export type PassGain = PassReward | { privilegeRewardId: number };
type Gains = Map<string, PassGain>;

function add(gains: Gains, reward: PassReward): void {
  const key = `item ${reward.id}`;
  const known = gains.get(key) as PassReward | undefined;
  gains.set(key, { ...reward, num: reward.num + (known?.num ?? 0) });
}
const numberOf = (gain: PassGain): number => ('id' in gain ? gain.id : gain.privilegeRewardId);
const sorted = (gains: Gains): PassGain[] => [...gains.values()].sort((a, b) => numberOf(a) - numberOf(b));

/** Sells levels of the pass for diamonds. */
export class ManorPassBuyLvDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_pass.view.BuyLvDialog.ManorPassBuyLvDialog;

  declare extra: { pass: ManorPassView };
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_minus!: Node;
  @bind(Node) btn_plus!: Node;
  @bind(Node) btn_buy!: Node;
  @bind(Label) lbl_cost!: Label;
  @bind(Label) lbl_rewardTip!: Label;
  @bind(Label) lbl_buyTip!: Label;
  @bind(Node) slider_lv!: Node;
  @bind(Node) nd_two!: Node;
  @bind(Node) nd_one!: Node;
  @bind(List) list_normal!: List;
  @bind(List) list_advance!: List;
  @bind(List) list_all!: List;

  addlv = 1;
  maxotnerLv = 1;
  /** The season whose levels are shown. */
  private readonly season = manorPassHelper.cycle;
  private readonly unitExp = manorPassHelper.buyBaseExp;
  private readonly unit = manorPassHelper.baseConsume[0];
  private cost = 0;
  private normal: PassGain[] = [];
  private advanced: PassGain[] = [];
  private all: PassGain[] = [];
  /** The button is held, so steps repeat. */
  private isHeld = false;

  override onInit(): void {
    NodeTool.onTouchEnd(this.btn_close, this.onClickClose, this);
    this.repeat(this.btn_plus, () => this.step(1));
    this.repeat(this.btn_minus, () => this.step(-1));
    onTap(this.btn_buy, () => this.buy(), this);
  }

  override onOpen(): void {
    const icon = this.btn_buy.getChildByName('sp_icon')!;
    if (this.unit) showGood(icon, { id: this.unit.id }, this.retainer, PICTURE_SIZE);
    this.refresh();
    BiReportMgr.reportEvent(BiReportName.reportName.manor_pass_buyLv_exposure);
  }

  // ---- number of levels

  /** A tap is one step; while the button is held, steps repeat. */
  private repeat(button: Node, step: () => void): void {
    const held = (): void => {
      this.isHeld = true;
      step();
    };
    const release = (): void => {
      this.unschedule(held);
      if (!this.isHeld) step();
      this.isHeld = false;
    };
    NodeTool.onTouchStart(button, () => this.schedule(held, REPEAT_SECONDS), this);
    NodeTool.onTouchEnd(button, release, this);
    NodeTool.onTouchCancel(button, release, this);
  }

  private step(by: number): void {
    this.addlv += by;
    this.refresh();
  }

  private get target(): number {
    return manorPassHelper.reached.level + this.addlv;
  }

  private refresh(): void {
    this.maxotnerLv = manorPassRewardConfigTable.getMaxlevel() - manorPassHelper.reached.level;
    this.addlv = Math.max(1, Math.min(this.addlv, this.maxotnerLv));
    const { addlv, maxotnerLv, target, slider_lv } = this;
    const share = addlv === maxotnerLv ? 1 : (addlv - 1) / (maxotnerLv - 1);
    slider_lv.getChildByName('Handle')!.x = slider_lv.width * (share - slider_lv.anchorX);
    slider_lv.getChildByName('bar')!.width = Math.max(16, slider_lv.width * share);
    this.lbl_buyTip.string = `购买${addlv}级升至${target}级`;
    this.lbl_rewardTip.string = `升至${target}级可立即解锁以下奖励`;
    this.cost = this.getNeedExp(target);
    this.lbl_cost.string = String(this.cost);
    this.showGains();
  }

  /** Price in diamonds. Points are sold in units, and each level needs whole units. */
  getNeedExp(target: number): number {
    const { reached, rewardMap } = manorPassHelper;
    let units = 0;
    for (let level = reached.level; level < target; level++) {
      const missing = (rewardMap.get(level)?.levelMaxScore ?? 0) - (level === reached.level ? reached.points : 0);
      units += Math.ceil(missing / this.unitExp);
    }
    return units * (this.unit?.cnt ?? 0);
  }

  // ---- rewards

  private showGains(): void {
    this.collect();
    const isOwner = manorPassHelper.checkRewardTypeIsUnLock(Track.Advanced);
    this.nd_one.active = isOwner;
    this.nd_two.active = !isOwner;
    const show = (list: List, gains: readonly PassGain[]): void => {
      list.numItems = gains.length;
      centreFew(list);
    };
    if (isOwner) show(this.list_all, this.all);
    else {
      show(this.list_normal, this.normal);
      show(this.list_advance, this.advanced);
    }
  }

  /** Collects the rewards of the new levels. The advanced track also includes levels that are already reached. */
  private collect(): void {
    const { reached, rewardMap } = manorPassHelper;
    const normal: Gains = new Map();
    const advanced: Gains = new Map();
    const all: Gains = new Map();
    for (const { lv, nReward, hReward, hType, state, privilegeRewardId } of rewardMap.values()) {
      if (lv > this.target) break;
      if (lv > reached.level) for (const list of [normal, all]) nReward.forEach((one) => add(list, one));
      if (state.get(hType) !== RewardState.Closed) continue;
      for (const list of [advanced, all]) {
        if (hReward.length > 0) hReward.forEach((one) => add(list, one));
        else list.set(`privilege ${privilegeRewardId}`, { privilegeRewardId });
      }
    }
    [this.normal, this.advanced, this.all] = [sorted(normal), sorted(advanced), sorted(all)];
  }

  onRenderNormalList(node: Node, index: number): void {
    node.getComponent(ManorPassBuyLvItem)!.init(this.normal[index]!);
  }
  onRenderAdvanceList(node: Node, index: number): void {
    node.getComponent(ManorPassBuyLvItem)!.init(this.advanced[index]!);
  }
  onRenderAllList(node: Node, index: number): void {
    node.getComponent(ManorPassBuyLvItem)!.init(this.all[index]!);
  }

  // ---- purchase

  private async buy(): Promise<void> {
    const { pass } = this.extra;
    const isOver = pass.remainingTime <= 0 || manorPassHelper.cycle !== this.season;
    if (isOver || pass.isTop) {
      toast.show(isOver ? '本期通行证活动已结束' : '已达最大等级');
      ui.close(this);
      return;
    }
    if (this.getNeedExp(this.target) !== this.cost) {
      // The price has changed, because tasks are claimed automatically behind this dialog.
      this.refresh();
      toast.show('等级有变化，请确认价格');
      return;
    }
    if (!canPay(this.cost)) {
      InsufficientCashDialog.showUI(this.unit!.id, () => {
        ui.close(this);
        if (pass.isValid) ui.close(pass);
      });
      return;
    }
    if (!(await manorPassHelper.getPassBuyLv(this.addlv))) return;
    if (pass.isValid) pass.refreshLevel();
    toast.show('购买成功');
    if (this.isValid) ui.close(this);
  }
}

apc.defineVar('ManorPassBuyLvDialog', ManorPassBuyLvDialog);
