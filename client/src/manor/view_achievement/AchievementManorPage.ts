import { bind, Label, Node } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { DressUpConfig } from '#client/hall/dressUp/DressUpConfig.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { explainOnTap, showGood } from '../../common/showGood.ts';
import { showFace } from '../../common/visual/showPicture.ts';
import { achievementStageConfigTable as stages } from '../../generated/AchievementStageConfigTable/AchievementStageConfigTable.ts';
import { ClaimKind, type Hall, type ManorAchievement } from '../core/achievement/ManorAchievement.ts';
import { ManorRewardDialog } from '../core/reward/ManorRewardDialog.ts';
import { AchievementItem } from './AchievementItem.ts';
import { AchievePreviewDialog } from './AchievePreviewDialog.ts';

declare global {
  interface ApcMembers {
    AchievementManorPage?: typeof AchievementManorPage;
  }
}

/** The list of achievements, and the rewards for their stars. */
export class AchievementManorPage extends XComponent {
  @bind(Node) nd_headBg!: Node;
  @bind(Node) spf_head!: Node;
  @bind(Label) lbl_starNum!: Label;
  @bind(Node) nd_reward!: Node;
  @bind(Label) lbl_star!: Label;
  @bind(Node) btn_get!: Node;
  @bind(Node) nd_btn!: Node;
  @bind(Node) sp_get!: Node;
  @bind(Node) btn_preview!: Node;
  @bind(List) sv_reward!: List;
  @bind(List) sv_achievement!: List;
  _data: Hall | null = null;

  private get service(): ManorAchievement {
    return farm.manor!.achievement;
  }
  /** Claimed stages, in order. */
  private get claimed(): readonly number[] {
    return this._data?.starInfo?.obtainedId ?? [];
  }

  override onLoad(): void {
    this.service.clearAchievementRewards();
    onTap(this.btn_preview, this.onPreview, this);
    onTap(this.btn_get, () => this.claim(), this);
    this.echo(() => this.showStars());
    this.echo(() => this.showList());
  }

  Init(data: Hall): void {
    this._data = data;
    const { service } = this;
    const last = this.claimed.at(-1) ?? 0;
    service.curStar = data.starInfo?.nowStar ?? 0;
    service.obtainedStar = last > 0 ? (stages.getStar(last) ?? -1) : -1;
    service.maxStar = stages.getMaxTargetStar();
    service.obtainedIdTask = data.obtainedId;
    service.achievementRewards = service.sortAchievementReward(data.achievementList);
    this.aimAt(last + 1);
    this.showHead();
    this.showStars();
  }

  /** Sets the next stage to claim. After the last stage, it stays there. */
  private aimAt(stage: number): void {
    const { service } = this;
    service.curStarAId = Math.min(stage, stages.getMaxId());
    service.targetStar = stages.getStar(stage) ?? 0;
    service.starRewards = stages.getTargetRewards(service.targetStar);
  }

  private showHead(): void {
    const { uface, borderId } = user;
    void showFace(this.spf_head, this.retainer, uface);
    const border = this.nd_headBg.getChildByName('nd_border')!;
    if (borderId !== 0) DressUpConfig.loadDress(border, GoodKind.Border, borderId, this.retainer);
  }

  private showStars(): void {
    const { curStar, targetStar, maxStar, curStarAId, starRewards } = this.service;
    if (!this._data) return;
    this.nd_reward.active = true;
    this.sv_reward.numItems = starRewards.length;
    this.lbl_starNum.string = String(curStar);
    this.lbl_star.string = String(targetStar);
    const isReached = curStar >= targetStar;
    const progress = this.nd_reward.getChildByName('lbl_pro')!;
    NodeTool.setLabel(progress, `(${curStar}/${targetStar})`);
    progress.active = !isReached;
    NodeTool.setActivity(this.nd_reward.getChildByName('lbl_complete'), isReached);
    Gray.show(this.btn_get, !isReached);
    const isOver = curStar >= maxStar && this.claimed.includes(stages.getMaxId());
    this.nd_btn.active = !isOver;
    this.sp_get.active = isOver;
    this.service.setRed({ starRed: !isOver && isReached && !this.claimed.includes(curStarAId) ? 1 : 0 });
  }

  onStarRewardRender(cell: Node, index: number): void {
    const { proId: id, count: cnt } = this.service.starRewards[index]!;
    showGood(cell, { id, cnt }, this.retainer);
    explainOnTap(cell, { id });
  }

  private showList(): void {
    const { achievementRewards } = this.service;
    this.service.updateAchievementRed();
    this.sv_achievement.numItems = achievementRewards.length;
  }

  onAchievementRewardRender(row: Node, index: number): void {
    row.getComponent(AchievementItem)!.initData(this.service.achievementRewards[index]!);
  }

  // ---- taps

  private async claim(): Promise<void> {
    const { service } = this;
    const { curStarAId: stage } = service;
    if (service.curStar < service.targetStar) {
      toast.show('未达到奖励领取条件!');
      return;
    }
    const got = await service.getAchievementFnishInfo(ClaimKind.Stage, stage);
    if (got?.aType !== (ClaimKind.Stage as number)) return;
    ManorRewardDialog.showUI({ propInfo: got.reward });
    if (!this.isValid || !this._data?.starInfo) return;
    this._data.starInfo.obtainedId = [...this.claimed, stage];
    this.aimAt(stage + 1);
    this.showStars();
  }

  private onPreview(): void {
    void ui.waitsOpen(AchievePreviewDialog);
  }
}

apc.defineVar('AchievementManorPage', AchievementManorPage);
