import { bind, type Skeleton } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import BiReportMgr from '../../../../../../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../../../../../../framework/BI_report/BiReportName.ts';
import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { ManorMapItemState } from '../../../../src/ManorMapItem.ts';
import { manorClass } from '../../../../view/render/ManorMapRenderable.ts';
import { ManorBuildingViewBase } from '../base/ManorBuildingViewBase.ts';
import { GoodsEmploy } from './GoodsEmploy.ts';

/** Id of the picture of an order. */
const ORDER = 71;
/** Id of the station's picture without the truck, which is drawn on its own. */
const YARD = 10008.1;

/** The cargo station. A balloon shows when an order can be delivered. */
@manorClass({
  type: BuildingID.Goods,
  template: R['manor-corePre'].map.mods.building.view.goods.GoodsBuildingView,
})
export class GoodsBuildingView extends ManorBuildingViewBase {
  @bind(GoodsEmploy, 'workers') workers!: GoodsEmploy;

  private get figures(): Skeleton[] {
    return [this.workers.porter, this.workers.foreman];
  }

  override get picture(): number {
    return YARD;
  }

  override onReuse(): void {
    super.onReuse();
    const { retainer } = this.root;
    for (const figure of this.figures) void this.animate(figure, 'spine/farm/goods/hz', { loop: 'hz_04lorry_idle' });
    void this.parkTruck();
    retainer.echo(() => {
      const { porter, foreman, truck } = this.workers;
      porter.node.active = foreman.node.active = this.item?.state === ManorMapItemState.Idle;
      truck.node.active = this.item?.state !== ManorMapItemState.Building;
      this.showBalloon((farm.player?.cargo.deliveryOrderNum ?? 0) > 0 ? [ORDER] : []);
    });
    retainer.echo(() => {
      for (const figure of this.figures) figure.paused = !this.root.isShowAnimal;
    });
    let delivered = Infinity;
    retainer.echo(() => {
      const { orderCompleteNum = 0 } = farm.player?.cargo ?? {};
      if (this.root.isSelfMap && orderCompleteNum > delivered) this.workers.sendTruck();
      delivered = orderCompleteNum;
    });
  }

  override onRecycle(): void {
    super.onRecycle();
    for (const figure of this.figures) figure.data = null;
  }

  protected override face(side: 1 | -1): void {
    super.face(side);
    this.workers.node.scaleX = side;
  }

  override async open(): Promise<unknown> {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_order_click);
    return farm.player?.cargo.open();
  }

  private async parkTruck(): Promise<void> {
    const { value } = await this.root.retainer.load(R['manor-res'].buildings['10008.2']);
    if (value && this.isValid) this.workers.truck.spriteFrame = value;
  }
}
