import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import BiReportMgr from '../../../../../../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../../../../../../framework/BI_report/BiReportName.ts';
import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { SkipID, skipManager } from '../../../../../skip/SkipManager.ts';
import { manorClass } from '../../../../view/render/ManorMapRenderable.ts';
import { ManorBuildingViewBase } from '../base/ManorBuildingViewBase.ts';

/** The warehouse. Signs show that it can be enlarged or that it is full. */
@manorClass({
  type: BuildingID.Warehouse,
  template: R['manor-corePre'].map.mods.building.view.warehouse.WarehouseBuildingView,
})
export class WarehouseBuildingView extends ManorBuildingViewBase {
  @bind(Node) nd_full!: Node;
  @bind(Node) nd_dilatation!: Node;

  override onReuse(): void {
    super.onReuse();
    this.root.retainer.echo(() => {
      const { isShowDilatation, isShowFull } = farm.player!.warehouse;
      this.nd_dilatation.active = this.root.isSelfMap && isShowDilatation;
      this.nd_full.active = this.root.isSelfMap && isShowFull && !isShowDilatation;
    });
  }

  override open(): Promise<unknown> {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_warehouse_click);
    return skipManager.skip(SkipID.WarehouseDialog);
  }
}
