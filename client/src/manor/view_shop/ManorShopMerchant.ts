import { bind, Label, Node } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { formatShowTime, secondeTime2DHMS } from '#client/framework/shared/utils/times.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { shopConfigTable } from '../../generated/ShopConfigTable/ShopConfigTable.ts';
import { manorShop } from '../core/shop/ManorShop.ts';
import { ManorShopEmploymentView } from './ManorShopEmploymentView.ts';
import { ManorShopSearchCoolingView } from './ManorShopSearchCoolingView.ts';
import { ManorShopSearchView } from './ManorShopSearchView.ts';
import { ManorShopSelectionView } from './ManorShopSelectionView.ts';

enum Search {
  Coupon = 1,
  Hired,
}

/** The merchant, who searches for goods if the player has hired him or has a coupon. */
export class ManorShopMerchant extends XComponent {
  @bind(Label) lbl_bubble!: Label;
  @bind(Node) nd_hired!: Node;
  @bind(Label, 'nd_hired/label') lbl_hired!: Label;
  @bind(Node) nd_coupon!: Node;

  override onLoad(): void {
    onTap(this.node, this.onTap, this);
    this.echo(() => this.initUi());
    this.schedule(() => this.initUi(), 1);
  }

  /** Seconds until the merchant has rested, and until the hiring ends. */
  private get left(): { rest: number; hired: number } {
    const now = farm.manor!.serverTime;
    const { findCDendTime = 0, hireEndTime = 0 } = manorShop.hireInfo ?? {};
    return { rest: Math.max(0, Number(findCDendTime) - now), hired: Math.max(0, Number(hireEndTime) - now) };
  }

  initUi(): void {
    const { rest, hired } = this.left;
    this.lbl_bubble.string = rest > 0 ? `休息\n${formatShowTime(rest * 1000)}` : '需要帮忙点我';
    this.nd_hired.active = hired > 0;
    this.lbl_hired.string = secondeTime2DHMS(hired);
    this.nd_coupon.active = hired === 0 && manorShop.searchPropNums > 0;
    NodeTool.setLabelForChild(this.nd_coupon, `x${manorShop.searchPropNums}`);
  }

  private onTap(): void {
    const { rest, hired } = this.left;
    const { findCDendTime = 0, items = [] } = manorShop.hireInfo ?? {};
    const searchType = hired > 0 ? Search.Hired : Search.Coupon;
    if (rest > 0) void ui.waitsOpen(ManorShopSearchCoolingView, { findCDendTime: Number(findCDendTime) });
    else if (items.length > 0) {
      const itemId = shopConfigTable.get(items[0]!.sid)?.commodity[0]?.[0] ?? 0;
      void ui.waitsOpen(ManorShopSelectionView, { searchType, itemId });
    } else if (hired === 0 && manorShop.searchPropNums === 0) void ui.waitsOpen(ManorShopEmploymentView);
    else void ui.waitsOpen(ManorShopSearchView, { searchType });
  }
}
