import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import type { RowOf } from '#client/framework/config/ConfigType.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { explainOnTap, showGood } from '../../common/showGood.ts';
import { achievementStageConfigTable } from '../../generated/AchievementStageConfigTable/AchievementStageConfigTable.ts';
import type { AchievementStageConfigType } from '../../generated/AchievementStageConfigTable/AchievementStageConfigType.ts';

type Stage = RowOf<AchievementStageConfigType>;

export class AchievementPreviewItem extends XComponent {
  @bind(Label) lbl_star!: Label;
  @bind(List) sv_rewards!: List;
  private rewards: Stage['starReward'] = [];

  initData({ star, starReward }: Stage): void {
    this.lbl_star.string = String(star);
    this.rewards = starReward;
    this.sv_rewards.numItems = starReward.length;
  }

  onRewardRender(cell: Node, index: number): void {
    const [id, cnt] = this.rewards[index]!;
    showGood(cell, { id, cnt }, this.retainer);
    explainOnTap(cell, { id });
  }
}

/** A preview of the rewards of all stages. */
export class AchievePreviewDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_achievement.view.AchievePreviewDialog.AchievePreviewDialog;

  @bind(Node) btn_close!: Node;
  @bind(List) sv_reward!: List;
  _dataList: Stage[] = [];

  override onInit(): void {
    onTap(this.btn_close, () => this.onClickClose(), this);
  }

  override onOpen(): void {
    this._dataList = achievementStageConfigTable.getAchievementArrData();
    this.sv_reward.numItems = this._dataList.length;
    const { targetStar } = farm.manor!.achievement;
    this.sv_reward.scrollTo(
      Math.max(
        0,
        this._dataList.findIndex(({ star }) => star === targetStar),
      ),
    );
  }

  onStarRewardRender(row: Node, index: number): void {
    NodeTool.setActivity(row.getChildByName('sp_bg'), index % 2 === 0);
    row.getComponent(AchievementPreviewItem)!.initData(this._dataList[index]!);
  }
}
