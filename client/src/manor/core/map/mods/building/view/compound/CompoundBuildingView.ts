import { bind, Node, Sprite, stopTweens, tween } from '#engine';
import { PersonalNewDialog } from '#client/activity/personalDialog/PersonalNewDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { ask } from '#client/src/net/ask.ts';
import { PageIndexType } from '../../../../../../../common/personalPages.ts';
import BiReportMgr from '../../../../../../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../../../../../../framework/BI_report/BiReportName.ts';
import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { ManorRewardDialog } from '../../../../../reward/ManorRewardDialog.ts';
import { floatScale, manorClass } from '../../../../view/render/ManorMapRenderable.ts';
import { ManorBuildingViewBase } from '../base/ManorBuildingViewBase.ts';

/** Income is shown for collection from this share of the maximum. */
const MIN_SHARE = 0.05;
const RISE_HEIGHT = 20;

/** The player's house, with the collectable income above it. */
@manorClass({
  type: BuildingID.Compound,
  template: R['manor-corePre'].map.mods.building.view.compound.CompoundBuildingView,
})
export class CompoundBuildingView extends ManorBuildingViewBase {
  @bind(Node) nd_schedule!: Node;
  /** Fills as the income grows. */
  @bind(Sprite) pb_manorHarvest!: Sprite;
  private startPos = 0;

  override onLoad(): void {
    this.startPos = this.nd_schedule.y;
    onTap(this.nd_schedule, () => this.onEvent(), this);
  }

  override onReuse(): void {
    super.onReuse();
    const { retainer } = this.root;
    retainer.echo(() => this._refreshTime());
    if (this.root.isSelfMap) retainer.schedule(() => this._refreshTime(), 1);
    // Runs again when the house gets another skin.
    retainer.echo(() => this.setBuildingImage());
    this.onMapScaleChange();
    this.onMapScaleChangeEvent();
  }

  /** Opens the earnings page in the player's personal centre. */
  override open(): Promise<unknown> {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_earings_click);
    return new Promise((resolve) => {
      const extra = { uid: user.uid, index: PageIndexType.Earnings, openPageFinish: resolve };
      void ui.waitsOpen(PersonalNewDialog, extra).then((dialog) => dialog ?? resolve(false));
    });
  }

  override onMapScaleChange(): void {
    const { camera } = this.root;
    if (camera) this.nd_schedule.scale = floatScale(camera.scale, 1, 1.2);
  }

  override onRecycle(): void {
    super.onRecycle();
    this._hideBubble();
  }

  _refreshTime(): void {
    const { run, full } = (this.root.isSelfMap && farm.player?.harvestTime) || { run: 0, full: 0 };
    const part = full > 0 ? run / full : 0;
    this.pb_manorHarvest.fillRange = part;
    if (part >= MIN_SHARE) this._showBubble();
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
          .to(1, { y: y + RISE_HEIGHT })
          .to(1, { y }),
      )
      .start();
  }

  _hideBubble(): void {
    stopTweens(this.nd_schedule);
    this.nd_schedule.active = false;
  }

  async onEvent(): Promise<void> {
    const propInfo = await ask(this, () => farm.player!.commandHarvestReward(), {}, { late: true });
    if (propInfo) ManorRewardDialog.showUI({ propInfo });
  }
}
