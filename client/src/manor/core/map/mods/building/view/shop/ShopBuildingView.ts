import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import BiReportMgr from '../../../../../../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../../../../../../framework/BI_report/BiReportName.ts';
import { BuildingID } from '../../../../../../../generated/BuildingConfigTable/BuildingID.ts';
import { manorShop } from '../../../../../shop/ManorShop.ts';
import { manorClass } from '../../../../view/render/ManorMapRenderable.ts';
import { ManorBuildingViewBase } from '../base/ManorBuildingViewBase.ts';

/** The market. A sign announces new goods. */
@manorClass({
  type: BuildingID.Market,
  template: R['manor-corePre'].map.mods.building.view.shop.ShopBuildingView,
})
export class ShopBuildingView extends ManorBuildingViewBase {
  @bind(Node) nd_tips!: Node;

  override onReuse(): void {
    super.onReuse();
    this.root.retainer.echo(() => {
      this.nd_tips.active = this.root.isSelfMap && manorShop.hasNews === true;
    });
  }

  override async open(): Promise<unknown> {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_shop_click);
    return manorShop.open();
  }
}
