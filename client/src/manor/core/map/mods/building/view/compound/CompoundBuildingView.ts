import { bind, Node, Sprite, stopTweens, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { floatScale, manorClass } from '../../../../view/render/ManorMapRenderable.ts';
import { ManorBuildingViewBase } from '../base/ManorBuildingViewBase.ts';

/** From this part of the full income on there is something to collect. */
const WORTH_IT = 0.05;
const RISE = 20;

/** The player's house, with the income that waits above it. */
@manorClass({
  type: BuildingID.Compound,
  template: R['manor-corePre'].map.mods.building.view.compound.CompoundBuildingView,
})
export class CompoundBuildingView extends ManorBuildingViewBase {
  @bind(Node) nd_schedule!: Node;
  /** Filled as the income grows. */
  @bind(Sprite) pb_manorHarvest!: Sprite;
  private isClickEarn = false;
  private startPos = 0;
  /** Seconds. */
  private run = 0;
  private full = 1;

  override onLoad(): void {
    this.startPos = this.nd_schedule.y;
    NodeTool.onClickEnd(this.nd_schedule, () => void this.onEvent(), this);
  }

  override onReuse(): void {
    super.onReuse();
    const { retainer } = this.root;
    retainer.echo(() =>
      this._refreshTime(this.root.isSelfMap ? apc.manorPlayer?.manorHarvestInfo?.timeInfo : undefined),
    );
    // What the house wears has changed.
    retainer.echo(() => this.setBuildingImage());
    this.onMapScaleChange();
    this.onMapScaleChangeEvent();
  }

  override onMapScaleChange(): void {
    const { camera } = this.root;
    if (camera) this.nd_schedule.scale = floatScale(camera.scale, 1, 1.2);
  }

  override onRecycle(): void {
    super.onRecycle();
    this._refreshTime(undefined);
  }

  _refreshTime(time: readonly number[] | undefined): void {
    this.unschedule(this.count);
    [this.run = 0, this.full = 1] = time ?? [];
    this.showIncome();
    if (time && this.run < this.full) this.schedule(this.count, 1);
  }

  private readonly count = (): void => {
    if (++this.run >= this.full) this.unschedule(this.count);
    this.showIncome();
  };

  private showIncome(): void {
    const part = Math.min(1, this.run / Math.max(1, this.full));
    this.pb_manorHarvest.fillRange = part;
    if (part >= WORTH_IT) this._showBubble();
    else this._hideBubble();
  }

  _showBubble(): void {
    const { nd_schedule: bubble } = this;
    if (bubble.active) return;
    bubble.active = true;
    bubble.y = this.startPos;
    const y = this.startPos;
    tween(bubble)
      .repeatForever(
        tween(bubble)
          .to(1, { y: y + RISE })
          .to(1, { y }),
      )
      .start();
  }

  _hideBubble(): void {
    stopTweens(this.nd_schedule);
    this.nd_schedule.active = false;
  }

  async onEvent(): Promise<void> {
    if (this.isClickEarn) return;
    this.isClickEarn = true;
    const reward = await apc.manorPlayer?.commandHarvestReward();
    this.isClickEarn = false;
    if (!reward) return;
    if (reward.ok) apc.manorRewardDialog.showUI({ propInfo: reward.value } as never);
    else toast.show(String(reward.err));
  }
}
