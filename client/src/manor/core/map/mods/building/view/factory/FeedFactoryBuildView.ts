import { bind, Node, Skeleton } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import BiReportMgr from '../../../../../../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../../../../../../framework/BI_report/BiReportName.ts';
import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { ManorMapItemState } from '../../../../src/ManorMapItem.ts';
import { manorClass } from '../../../../view/render/ManorMapRenderable.ts';
import { FactoryBuildingView } from './FactoryBuildingView.ts';

const WORKER = 'spine/farm/feed/worker';

/** The feed mill with two millers, who work while it produces. */
@manorClass({
  type: BuildingID.FeedFactory,
  template: R['manor-corePre'].map.mods.building.view.factory.FeedFactoryBuildView,
})
export class FeedFactoryBuildView extends FactoryBuildingView {
  @bind(Node) workers!: Node;
  @bind(Skeleton) person1!: Skeleton;
  @bind(Skeleton) person2!: Skeleton;

  override onReuse(): void {
    super.onReuse();
    const { retainer } = this.root;
    retainer.echo(() => (this.workers.active = this.item?.state === ManorMapItemState.Idle));
    retainer.echo(() => {
      const isWorking = (this.mill?.orders[0]?.end ?? 0) > 0;
      void this.animate(this.person1, WORKER, { loop: isWorking ? 'worker_01mix' : 'worker_02rest' });
      this.person2.node.active = isWorking;
      if (isWorking) void this.animate(this.person2, WORKER, { loop: 'worker_03+04' });
    });
    retainer.echo(() => (this.person1.paused = this.person2.paused = !this.root.isShowAnimal));
  }

  override onRecycle(): void {
    super.onRecycle();
    this.person1.data = this.person2.data = null;
  }

  override open(): Promise<unknown> {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_feed_click);
    return super.open();
  }

  protected override face(side: 1 | -1): void {
    super.face(side);
    this.workers.scaleX = side;
  }
}
