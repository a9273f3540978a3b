import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import BiReportMgr from '../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../framework/BI_report/BiReportName.ts';
import { shopEmployConfigTable } from '../../generated/ShopEmployConfigTable/ShopEmployConfigTable.ts';
import { manorShop } from '../core/shop/ManorShop.ts';
import { InsufficientCashDialog } from '../view_warehouse/InsufficientCashDialog.ts';
import { ManorShopView } from './ManorShopView.ts';
import { showPrice } from './price.ts';

const FOR_DAYS = 2;
const DAY_MINUTES = 1440;

/** Hires the merchant for some days. */
export class ManorShopEmploymentView extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_shop.view.ManorShopEmploymentView.ManorShopEmploymentView;
  @bind(Node) btn_close!: Node;
  @bind(List) list!: List;
  private readonly packs = shopEmployConfigTable.getEmployByGroup(FOR_DAYS);

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
  }
  override onOpen(): void {
    this.list.numItems = this.packs.length;
  }

  onPackRender(row: Node, index: number): void {
    const { employTime, employPrice } = this.packs[index]!;
    NodeTool.setLabel(row.getChildByName('lbl_days'), `${Math.ceil(employTime / DAY_MINUTES)}天`);
    const button = row.getChildByName('btn_buy')!;
    showPrice(button, employPrice[0], this.retainer);
    onTap(button, () => this.hire(index));
  }

  private async hire(index: number): Promise<void> {
    const { employType, employId, employTime, employPrice } = this.packs[index]!;
    const [[currency, price] = [0, 0]] = employPrice;
    if (price > (farm.player?.warehouse.get(currency).count ?? 0)) {
      InsufficientCashDialog.showUI(currency, () => {
        ui.close(this);
        ui.closeAs(ManorShopView);
      });
      return;
    }
    const { reportName } = BiReportName;
    BiReportMgr.reportEvent(reportName.manor_shop_employment_click);
    BiReportMgr.replaceTipsReport({
      rData: reportName.manor_shop_employment_day_click,
      tipStr: [Math.ceil(employTime / DAY_MINUTES)],
    });
    if (await manorShop.shopHire(employType, employId)) ui.close(this);
  }
}
