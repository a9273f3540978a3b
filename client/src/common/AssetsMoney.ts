import { bindOptional, Label, Node } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { shownAmount } from '#client/core/data/purse.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ShopPage } from '#client/src/common/shopPages.ts';
import { WarehouseID } from '#protocol/items.ts';
import { Scene } from '#protocol/numbers.ts';
import { moduleDispatcher } from '../framework/res/ModuleDispatcher.ts';
import { SwitchControl } from '../framework/utils/SwitchControl.ts';
import { CoinType, FlyCoinKey } from '../framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '../framework/view/flycoin/FlyCoinControl2.ts';
import { AssetsMoneyChange } from './AssetsMoneyChange.ts';
import { maySell } from './selling.ts';

/** The money bar at the top of a screen. `MoneyBar` lays it out. */
export class AssetsMoney extends XComponent {
  isManor = false;
  isManorRecharge = false;
  @bindOptional(Node) nd_coinInfo: Node | null = null;
  @bindOptional(Label, 'nd_coinInfo/label') lbl_coin: Label | null = null;
  @bindOptional(Node) nd_bloodCoinInfo: Node | null = null;
  @bindOptional(Label, 'nd_bloodCoinInfo/label') lbl_bloodCoin: Label | null = null;
  @bindOptional(Node) nd_fuquanInfo: Node | null = null;
  @bindOptional(Label, 'nd_fuquanInfo/label') lbl_fuquan: Label | null = null;
  @bindOptional(Node) nd_diamondInfo: Node | null = null;
  @bindOptional(Label, 'nd_diamondInfo/label') lbl_diamond: Label | null = null;
  @bindOptional(Node) nd_goldInfo: Node | null = null;
  @bindOptional(Node) nd_moneyInfo: Node | null = null;
  @bindOptional(Label, 'nd_moneyInfo/label') lbl_money: Label | null = null;
  @bindOptional(Node) nd_goldBarInfo: Node | null = null;
  @bindOptional(Label, 'nd_goldBarInfo/label') lbl_goldBar: Label | null = null;
  @bindOptional(Node) nd_peopleInfo: Node | null = null;
  @bindOptional(Label, 'nd_peopleInfo/label') lbl_people: Label | null = null;

  /** Whether coins fly to these slots. */
  playAnim = false;
  /** Number of decimals of the farm's amounts. */
  fixed = 2;
  _cacheKey: FlyCoinKey = FlyCoinKey.Hall;

  /** A double tap on a slot may hit another slot in the shop that has just opened, so taps are ignored for a moment. */
  get isFresh(): boolean {
    const layer = ui.layerOf(this.node);
    return layer instanceof UIDialog && layer.isFresh;
  }

  override onLoad(): void {
    super.onLoad();
    this.isManor = game.SCENE === Scene.Farm;
    if (this.isManor) flyCoin2.setNewKey(this.isManorRecharge ? FlyCoinKey.ManorRecharge : FlyCoinKey.Manor);
    farm.player?.warehouse.refreshBean();
    if (!this.isManor || !this.isManorRecharge) this.wireShop();
    // Flying coins copy the look of these slots, so hide the plus signs first.
    if (!maySell() || this.isManorRecharge) this._hideAddSymbol();
    this.setPlayAnim(this.playAnim);
    this.retainer.echo(() => this.refreshAssets());
    for (const slot of [this.nd_moneyInfo, this.nd_goldBarInfo, this.nd_peopleInfo])
      NodeTool.setActivity(slot, this.isManor);
  }

  _hideAddSymbol(): void {
    for (const slot of this.node.children) NodeTool.setActivity(slot.find('icon/btn_addBlue'), false);
  }

  // Amounts

  refreshAssets(): void {
    // On the farm, show the new amount at once instead of counting up.
    const write = this.isManor ? this.show : this.count;
    write.call(this, WarehouseID.Bean, this.lbl_coin);
    write.call(this, WarehouseID.Diamond, this.lbl_diamond);
    this.count(WarehouseID.BloodCoin, this.lbl_bloodCoin);
    this.count(WarehouseID.FuQuan, this.lbl_fuquan);
    this.show(WarehouseID.Money, this.lbl_money);
    this.show(WarehouseID.Gold, this.lbl_goldBar);
    const { nowStaffCount = 0, maxStaffCount = 0 } = farm.player?.staff ?? {};
    NodeTool.setLabel(this.lbl_people, `${calcValueZh(nowStaffCount)}/${calcValueZh(maxStaffCount)}`);
  }

  private count(id: WarehouseID, label: Label | null): void {
    const amount = shownAmount(id, this.isManor)!;
    const counter = label?.node.parent?.getComponent(AssetsMoneyChange);
    if (counter) counter.updateNumTween(amount, label, true);
    else NodeTool.setLabel(label, calcValueZh(amount));
  }

  private show(id: WarehouseID, label: Label | null): void {
    NodeTool.setLabel(label, calcValueZh(shownAmount(id, this.isManor)!, this.fixed));
  }

  // Shop

  private wireShop(): void {
    onTap(this.nd_coinInfo, () => this._joinToShop(ShopPage.beans), this);
    onTap(this.nd_diamondInfo, () => this._joinToShop(ShopPage.diamonds), this);
    onTap(this.nd_fuquanInfo, () => this._joinToShop(ShopPage.exchange), this);
    onTap(this.nd_moneyInfo, () => this.openFarmStore(CoinType.Money), this);
    onTap(this.nd_goldBarInfo, () => this.openFarmStore(CoinType.Gold), this);
  }

  private openFarmStore(currencyId: CoinType): void {
    if (SwitchControl.isReviewed) return;
    void apc.skipManager!.skip(apc.SkipID!.ManorRechargeView, { currencyId });
  }

  _joinToShop(page: number): void {
    if (!maySell()) return;
    void moduleDispatcher.showShop(page);
  }

  // Flying coins

  /** @outside */
  getPlayAnim(): boolean {
    return this.playAnim;
  }

  setPlayAnim(flies: boolean): void {
    this.playAnim = flies;
    if (flies) this.registerFlyNode();
  }

  private get flySlots(): readonly (readonly [CoinType, Node | null])[] {
    return [
      [CoinType.Coin, this.nd_coinInfo],
      [CoinType.FuQuan, this.nd_fuquanInfo],
      [CoinType.Diamond, this.nd_diamondInfo],
      [CoinType.YuanBao, this.nd_goldInfo],
      [CoinType.Money, this.nd_moneyInfo],
      [CoinType.Gold, this.nd_goldBarInfo],
      [CoinType.population, this.nd_peopleInfo],
      [CoinType.populationLimit, this.nd_peopleInfo],
    ];
  }

  registerFlyNode(): void {
    for (const [type, slot] of this.flySlots) if (slot) this._cacheKey = flyCoin2.initInfoMap(type, slot);
  }

  override onDestroy(): void {
    for (const [type, slot] of this.flySlots) if (slot) flyCoin2.clearInfoMap(this._cacheKey, type, slot);
    super.onDestroy();
  }
}
