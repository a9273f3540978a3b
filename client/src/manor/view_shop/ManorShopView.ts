import { bind, Label, Node, Sprite, type SpriteFrame, type TouchEvent } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { playCloseAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { TapGuard } from '#client/framework/shared/TapGuard.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { secondeTime2DHMS } from '#client/framework/shared/utils/times.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { WarehouseID } from '#protocol/items.ts';
import { onNewDay } from '../../common/newDay.ts';
import { reportOffer, watchFor } from '../../common/watchVideo.ts';
import BiReportMgr from '../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../framework/BI_report/BiReportName.ts';
import { miscellaneousConfigTable } from '../../generated/MiscellaneousConfigTable/MiscellaneousConfigTable.ts';
import { shopConfigTable } from '../../generated/ShopConfigTable/ShopConfigTable.ts';
import { shopSeatConfigTable } from '../../generated/ShopSeatConfigTable/ShopSeatConfigTable.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import { manorShop, type Shelf } from '../core/shop/ManorShop.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { askForRoom, hasRoomFor } from '../core/warehouse/askForRoom.ts';
import { Hint } from '../hint/Hint.ts';
import { InsufficientCashDialog } from '../view_warehouse/InsufficientCashDialog.ts';
import { showPrice } from './price.ts';

declare global {
  interface Doors {
    ManorShopView?: typeof ManorShopView;
  }
}

const VIDEO = '模拟经营商城看视频刷新';
const PICTURE_SIZE = 78;
const FADED_OPACITY = 90;
const FROM_SHELF = 1;
const RETRY_SECONDS = 10;
const { reportName } = BiReportName;

/** The market's shelves. They restock after a while, or at once for gold bars or a video. */
export class ManorShopView extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_shop.view.ManorShopView;
  @bind(Node) btn_close!: Node;
  @bind(List) list!: List;
  @bind(Label) lbl_time!: Label;
  @bind(Node) btn_refresh!: Node;
  @bind(Node) btn_video!: Node;
  @bind(Label) lbl_videos!: Label;
  /** Pictures of the shelves, in different colours. */
  crates: SpriteFrame[] = [];
  /** Picture of a shelf that can be bought. */
  place: SpriteFrame | null = null;
  private cost = 0;
  private readonly taps = new TapGuard();
  /** The restock time for which a request was sent, so that it is sent only once. */
  private asked = 0;

  override onInit(): void {
    farm.manor?.audio.playManorAudio(ManorAudioID.InterfaceOpen);
    BiReportMgr.reportEvent(reportName.manor_shop_exposure);
    onTap(this.btn_close, this._onClickClose, this);
    onTap(this.btn_refresh, (tap) => this.once(tap, () => this.restockForGold()), this);
    onTap(this.btn_video, (tap) => this.once(tap, () => this.restockByVideo()), this);
    this.echo(() => this.updateShopList());
    this.echo(() => this.showVideos());
    onNewDay(this, () => manorShop.getShopInfoRequest());
    this.schedule(this.tick, 1);
    this.tick();
    if (this.btn_video.active) reportOffer(VIDEO);
  }

  readonly _onClickClose = (): void => {
    playCloseAudio();
    manorShop.seen();
    ui.close(this);
  };

  private once(tap: TouchEvent, work: () => Promise<unknown>): Promise<unknown> {
    return this.taps.run(work, tap);
  }

  /** Returns whether the player can pay. If not, shows where to get the currency. */
  private affords([id, amount]: readonly [id: number, amount: number]): boolean {
    const isRich = (farm.player?.warehouse.get(id).count ?? 0) >= amount;
    if (!isRich) InsufficientCashDialog.showUI(id, this._onClickClose);
    return isRich;
  }

  // ---- shelves

  /** Shows the player's shelves and the next one to buy. */
  updateShopList(): void {
    this.list.numItems = Math.min(manorShop.shops.length + 1, shopSeatConfigTable.datas.size);
  }

  onBoxRender(cell: Node, index: number): void {
    const shelf = manorShop.shops[index];
    const part = (name: string): Node => cell.getChildByName(name)!;
    cell.getComponent(Sprite)!.spriteFrame = shelf ? this.crates[index % this.crates.length]! : this.place;
    part('nd_goods').active = shelf !== undefined;
    part('nd_locked').active = shelf === undefined;
    if (shelf) this.showGoods(part('nd_goods'), shelf);
    else {
      const [price] = shopSeatConfigTable.get(index + 1)?.seatPrice ?? [];
      const button = part('nd_locked').getChildByName('btn_unlock')!;
      showPrice(button, price, this.retainer);
      onTap(button, (tap) => this.once(tap, () => this.unlock(price)));
    }
  }

  private showGoods(goods: Node, shelf: Shelf): void {
    const { commodity: [[item, count] = [0, 0]] = [], price: [price] = [] } = shopConfigTable.get(shelf.sid) ?? {};
    const isSold = shelf.buyCnt !== 0;
    goods.getChildByName('icon')!.opacity = isSold ? FADED_OPACITY : 255;
    showGood(goods, { id: item, cnt: count }, this.retainer, PICTURE_SIZE);
    goods.getChildByName('nd_sold')!.active = isSold;
    for (const count of ['nd_count', 'lbl_count']) goods.getChildByName(count)!.active = !isSold;
    const button = goods.getChildByName('btn_buy')!;
    button.active = !isSold;
    showPrice(button, price, this.retainer);
    onTap(button, (tap) => this.once(tap, () => this.buy(shelf, goods)));
  }

  private async buy(shelf: Shelf, goods: Node): Promise<void> {
    const offer = shopConfigTable.get(shelf.sid);
    if (shelf.buyCnt !== 0 || !offer) {
      toast.show(offer ? '已经购买过此商品' : '不存在此商品');
      return;
    }
    const [[goodsId, goodsNum] = [0, 0]] = offer.commodity;
    if (!hasRoomFor(goodsId, goodsNum)) {
      askForRoom();
      return;
    }
    if (offer.price[0] && !this.affords(offer.price[0])) return;
    BiReportMgr.reportEvent(reportName.manor_shop_buy_click);
    const bought = await manorShop.buyShopItem(shelf.sid, FROM_SHELF);
    if (!bought) return;
    manorShop.shops = manorShop.shops.map((other) => (other === shelf ? { ...shelf, buyCnt: 1 } : other));
    const [gain] = bought.reward;
    const isFarmGood = (id: unknown): boolean => warehouseConfigTable.get(Number(id))?.isShow === 1;
    if (gain && isFarmGood(gain.id) && goods.isValid)
      void Hint.show({ goodsId: gain.id, goodsNum: Number(gain.cnt), goodsPos: goods.toWorld() });
  }

  private async unlock(price: readonly [number, number] | undefined): Promise<void> {
    if (price && !this.affords(price)) return;
    BiReportMgr.reportEvent(reportName.manor_shop_addBox_click);
    await manorShop.unlockShopBox();
  }

  // ---- restock

  private readonly tick = (): void => {
    const end = manorShop.freeRefreshEndTime;
    const left = Math.max(0, end - farm.manor!.serverTime);
    this.cost = miscellaneousConfigTable.priceOfTime(left);
    this.lbl_time.string = secondeTime2DHMS(left);
    NodeTool.setLabelForChild(this.btn_refresh, this.cost);
    if (left > 0 || this.asked === end) return;
    this.asked = end;
    void this.restock();
  };

  private async restock(): Promise<void> {
    if (await manorShop.refreshShopItem(false, false)) return;
    if (this.isValid) this.scheduleOnce(() => (this.asked = 0), RETRY_SECONDS);
  }

  private showVideos(): void {
    const [used = 0, allowed = 0] = manorShop.watchVideoCount;
    this.btn_video.active = used < allowed;
    this.btn_refresh.active = used >= allowed;
    this.lbl_videos.node.active = used < allowed;
    this.lbl_videos.string = `今日${allowed - used}/${allowed}`;
  }

  private async restockForGold(): Promise<void> {
    if (!this.affords([WarehouseID.Gold, this.cost])) return;
    BiReportMgr.reportEvent(reportName.manor_shop_refresh_click);
    await manorShop.refreshShopItem(this.cost > 0, false);
  }

  private async restockByVideo(): Promise<void> {
    if ((await watchFor(VIDEO, 0)) === null) return;
    BiReportMgr.reportEvent(reportName.manor_shop_free_refresh_click);
    await manorShop.refreshShopItem(true, true);
  }
}

apc.defineVar('ManorShopView', ManorShopView);
skipManager.registerForUILayer(SkipID.ManorShopDialog, ManorShopView);
