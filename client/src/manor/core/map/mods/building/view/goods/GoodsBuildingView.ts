import { bind, bindAll, Node, Skeleton } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import type { BalloonTip } from '../../../../build_balloon_tooltips/BuildBalloonTooltips.ts';
import { ManorMapItemState } from '../../../../src/ManorMapItem.ts';
import { manorClass } from '../../../../view/render/ManorMapRenderable.ts';
import { ManorBuildingViewBase } from '../base/ManorBuildingViewBase.ts';

/** The picture of an order. */
const ORDER = 71;

/** The cargo station at work; a balloon says when an order can be delivered. */
@manorClass({
  type: BuildingID.Goods,
  template: R['manor-corePre'].map.mods.building.view.goods.GoodsBuildingView,
})
export class GoodsBuildingView extends ManorBuildingViewBase {
  @bind(Node) workers!: Node;
  @bindAll(Skeleton, 'workers') figures!: Skeleton[];
  private tip: BalloonTip | undefined;

  override onReuse(): void {
    super.onReuse();
    const { retainer } = this.root;
    for (const figure of this.figures) void this.animate(figure, 'spine/farm/goods/hz', 'hz_04lorry_idle');
    retainer.echo(() => {
      this.workers.active = this.item?.state === ManorMapItemState.Idle;
      this.updateTip();
    });
    retainer.echo(() => {
      for (const figure of this.figures) figure.paused = !this.root.isShowAnimal;
    });
  }

  override onRecycle(): void {
    super.onRecycle();
    this.hideTip();
    for (const figure of this.figures) figure.data = null;
  }

  protected override face(side: 1 | -1): void {
    super.face(side);
    this.workers.scaleX = side;
  }

  private updateTip(): void {
    const canDeliver = this.root.isSelfMap && (apc.manorPlayer?.cargo.deliveryOrderNum ?? 0) > 0;
    if (!canDeliver || this.item?.state !== ManorMapItemState.Idle) this.hideTip();
    else this.tip ??= apc.buildBalloonTooltips?.showTip([ORDER], this.node, { x: 0, y: this.top * 0.8 });
  }

  private hideTip(): void {
    if (this.tip) apc.buildBalloonTooltips?.hideTip(this.tip.num);
    this.tip = undefined;
  }
}
