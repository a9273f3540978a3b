import { bindOptional, Label, Node, stopTweens, tween } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { calcCoinDigit } from '#client/src/common/mod/functions/amounts.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import type { HallCenter } from '../../hall_center/HallCenter.ts';
import type { CenterButton } from './HallCenterAreaCfg.ts';

/** Margins of the lock around the picture. */
const LOCK_MARGINS = { 1: [4, 8], 2: [3, 6], 3: [3, 6] } as const;
/** A random number in this range is shown until the server has sent the number of players. */
const GUESS = { from: 9000, to: 11_000 };

/** A mode button. */
export class HallCenterItemView extends XComponent {
  @bindOptional(Node) nd_view_one?: Node | null;
  @bindOptional(Node) nd_view_two?: Node | null;
  @bindOptional(Node) nd_view_three?: Node | null;
  @bindOptional(Node) nd_rules?: Node | null;
  @bindOptional(Node) nd_lockInfo?: Node | null;
  @bindOptional(Label) nd_peopleInfo?: Label | null;
  infoCache: CenterButton | null = null;
  clickFun: (() => unknown) | null = null;
  clickRulesFun: (() => unknown) | null = null;
  area: HallCenter | null = null;
  private isInitialised = false;

  override onLoad(): void {
    onTap(this.node, () => this.clickFun?.(), this);
  }

  initParentSrc(area: HallCenter): void {
    this.area = area;
  }

  init(record: CenterButton | undefined): void {
    this.infoCache = record ?? null;
    if (!record) return;
    [this.nd_view_one, this.nd_view_two, this.nd_view_three].forEach((view, index) =>
      NodeTool.setActivity(view, record.showType === index + 1),
    );
    NodeTool.setActivity(this.nd_rules, record.haveRules);
    if (!this.isInitialised) onTap(this.nd_rules, () => this.clickRulesFun?.(), this);
    NodeTool.setActivity(this.nd_peopleInfo?.node, false);
    this.isInitialised = true;
  }

  conditionShow(): void {
    this.node.active = this.infoCache?.showCondition() ?? false;
  }

  /** Shows how many hands are missing until the mode unlocks. @outside */
  setLockShow(count: number): void {
    const { nd_lockInfo: lock, infoCache } = this;
    NodeTool.setActivity(lock, infoCache?.haveLock ?? false);
    if (!lock || !infoCache?.haveLock) return;
    const [dx, dy] = LOCK_MARGINS[infoCache.showType];
    lock.setSize(this.node.width - dx, this.node.height - dy);
    NodeTool.setLabel(lock.find('locktipsbg/lockInfo/count'), count);
  }

  /** Shows the number of players in the mode. @outside */
  setPeopleInfo(): void {
    const label = this.nd_peopleInfo;
    if (!label) return;
    const guess = GUESS.from + Math.floor(Math.random() * (GUESS.to - GUESS.from + 1));
    const write = (count: number): void => void (label.string = calcCoinDigit(count));
    if (ModData.onlineInfo.length === 0) {
      write(guess);
      return;
    }
    const info = ModData.onlineInfo[this.infoCache?.posIndex === 0 ? 0 : 1];
    stopTweens(label.node);
    tween(label.node)
      .to(0.1, { opacity: 0 })
      .call(() => write(info?.count ?? guess))
      .to(0.2, { opacity: 255 })
      .start();
  }
}
