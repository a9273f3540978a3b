import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { centreFew } from '#client/framework/list/centreFew.ts';
import { List } from '#client/framework/list/List.ts';
import { TapGuard } from '#client/framework/shared/TapGuard.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { shopConfigTable } from '../../generated/ShopConfigTable/ShopConfigTable.ts';
import { manorShop, type Shelf } from '../core/shop/ManorShop.ts';
import { askForRoom, hasRoomFor } from '../core/warehouse/askForRoom.ts';
import { Hint } from '../hint/Hint.ts';
import { InsufficientCashDialog } from '../view_warehouse/InsufficientCashDialog.ts';
import { ManorShopView } from './ManorShopView.ts';
import { showPrice } from './price.ts';

const FROM_MERCHANT = 2;
const PICTURE_SIZE = 84;

/** The merchant's offers. The player can buy one of them. */
export class ManorShopSelectionView extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_shop.view.ManorShopSelectionView.ManorShopSelectionView;

  declare extra: { searchType: number; itemId: number };
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_again!: Node;
  @bind(List) list!: List;
  private readonly taps = new TapGuard();

  private get found(): readonly Shelf[] {
    return manorShop.hireInfo?.items ?? [];
  }

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_again, (tap) => this.taps.run(() => this.again(), tap), this);
  }
  override onOpen(): void {
    this.echo(() => this.fill(this.found.length));
  }

  /** Closes the dialog after the purchase, even if the market learns of it only after a reconnect. */
  private fill(offers: number): void {
    const isOver = offers === 0 && this.list.numItems > 0;
    this.list.numItems = offers;
    if (isOver) ui.close(this);
    else centreFew(this.list);
  }

  onOfferRender(row: Node, index: number): void {
    const { sid } = this.found[index]!;
    const { commodity: [[item, count] = [0, 0]] = [], price = [] } = shopConfigTable.get(sid) ?? {};
    showGood(row, { id: item, cnt: count }, this.retainer, PICTURE_SIZE);
    const button = row.getChildByName('btn_buy')!;
    showPrice(button, price[0], this.retainer);
    onTap(button, (tap) => this.taps.run(() => this.buy(sid, row), tap));
  }

  private async buy(sid: number, row: Node): Promise<void> {
    playClickAudio();
    const { commodity: [[item, count] = [0, 0]] = [], price: [[currency, price] = [0, 0]] = [] } =
      shopConfigTable.get(sid) ?? {};
    if (!hasRoomFor(item, count)) {
      askForRoom();
      return;
    }
    if (price > (farm.player?.warehouse.get(currency).count ?? 0)) {
      InsufficientCashDialog.showUI(currency, () => {
        ui.close(this);
        ui.closeAs(ManorShopView);
      });
      return;
    }
    const bought = await manorShop.buyShopItem(sid, FROM_MERCHANT);
    if (!bought) return;
    const { findCDendTime, reward } = bought;
    const [gain] = reward;
    if (gain) void Hint.show({ goodsId: gain.id, goodsNum: Number(gain.cnt), goodsPos: row.toWorld() });
    if (manorShop.hireInfo) manorShop.hireInfo = { ...manorShop.hireInfo, findCDendTime, items: [] };
  }

  private async again(): Promise<void> {
    playClickAudio();
    const { searchType, itemId } = this.extra;
    await manorShop.finishShopItem(searchType, itemId);
  }
}
