import { bind, Label, Node, ProgressBar } from '#engine';
import { PersonalNewDialog } from '#client/activity/personalDialog/PersonalNewDialog.ts';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { formatNumberWithSeparator } from '#client/framework/shared/utils/amounts.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { explainOnTap, showGood } from '../../common/showGood.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import { type Achievement, ClaimKind, type ManorAchievement, MARKET } from '../core/achievement/ManorAchievement.ts';
import { ManorRewardDialog } from '../core/reward/ManorRewardDialog.ts';
import { FarmDialog } from '../view_farm/FarmDialog.ts';
import { ManorShopView } from '../view_shop/ManorShopView.ts';

const NO_TARGET = -1;
/** Targets up to this number are handled like those of tasks. */
const LAST_TASK = 100_000;
const ICON_SIZE = 62;

/** One step of an achievement. */
export class AchievementItem extends XComponent {
  @bind(Node) sp_taskIcon!: Node;
  @bind(Node) sp_star!: Node;
  @bind(Label) lbl_name!: Label;
  @bind(Label) lbl_desc!: Label;
  @bind(ProgressBar) pro_task!: ProgressBar;
  @bind(Label) lbl_pro!: Label;
  @bind(List) sv_reward!: List;
  @bind(Node) btn_get!: Node;
  @bind(Node) btn_goto!: Node;
  @bind(Node) lbl_incomplete!: Node;
  @bind(Node) lbl_received!: Node;
  _data: Achievement | null = null;

  private get service(): ManorAchievement {
    return farm.manor!.achievement;
  }
  private get _configData() {
    return this.service.getConfig(this._data!.aid)!;
  }

  override onLoad(): void {
    onTap(this.btn_get, () => this.claim(), this);
    onTap(this.btn_goto, () => this.go(), this);
  }

  initData(record: Achievement): void {
    this._data = record;
    const { taskIcon, taskStar, taskName, taskDec, checkVal, taskReward, skipId } = this._configData;
    void showPicture(this.sp_taskIcon, this.service.getAchievemtItemIcon(taskIcon, this), ICON_SIZE);
    this.sp_star.children.forEach((star, index) => (star.active = index < taskStar));
    this.lbl_name.string = taskName;
    this.lbl_desc.string = taskDec;
    const value = Math.min(Number(record.nowVal), checkVal);
    this.pro_task.progress = checkVal > 0 ? value / checkVal : 1;
    this.lbl_pro.string = [value, checkVal].map((count) => formatNumberWithSeparator(count)).join('/');
    const isDone = value >= checkVal;
    const isClaimed = this.service.obtainedIdTask.includes(record.aid);
    this.lbl_received.active = isDone && isClaimed;
    this.btn_get.active = isDone && !isClaimed;
    this.btn_goto.active = !isDone && skipId !== NO_TARGET;
    this.lbl_incomplete.active = !isDone && skipId === NO_TARGET;
    this.sv_reward.numItems = taskReward.length;
  }

  onRewardRender(cell: Node, index: number): void {
    const [id, cnt] = this._configData.taskReward[index]!;
    showGood(cell, { id, cnt }, this.retainer);
    explainOnTap(cell, { id });
  }

  // ---- taps

  private async claim(): Promise<void> {
    const { service } = this;
    const got = await service.getAchievementFnishInfo(ClaimKind.Achievement, this._data!.aid);
    if (got?.aType !== (ClaimKind.Achievement as number)) return;
    ManorRewardDialog.showUI({ propInfo: got.reward });
    service.takeClaim(got);
  }

  private async go(): Promise<void> {
    const { skipId } = this._configData;
    const gone =
      skipId > LAST_TASK
        ? await this.service.skipToTarget(skipId)
        : await farm.player!.tasks!.taskJump({ tId: skipId });
    if (!gone.ok) {
      toast.show(String(gone.err));
      return;
    }
    this.service.event.onReceived.emit();
    clearTheView(skipId === MARKET);
  }
}

/**
 * Closes the screens above the map if the jump began in the personal centre. A jump to the market leaves the market open.
 */
function clearTheView(toMarket: boolean): void {
  if (!ui.get(PersonalNewDialog)?.node.activeInHierarchy) return;
  for (const type of [FarmDialog, PersonalNewDialog, toMarket ? undefined : ManorShopView]) if (type) ui.closeAs(type);
}
