import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { zIndex } from '#client/framework/ui/UIZIndex.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { WarehouseID } from '#protocol/items.ts';
import type { FarmPackage, ShopPack } from '#protocol/webApi.ts';
import BiReportMgr from '../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../framework/BI_report/BiReportName.ts';
import { FlyCoinKey } from '../../framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '../../framework/view/flycoin/FlyCoinControl2.ts';
import { httpSend } from '../../net/http/HttpSend.ts';
import { manorRecharge, type RechargeOffer, type RechargePackage } from '../core/recharge/ManorRecharge.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import type { ManorRechargeOptionsItem } from './ManorRechargeOptionsItem.ts';
import { ManorRechargeOptionsList } from './ManorRechargeOptionsList.ts';
import { ManorRechargeViewNormal } from './ManorRechargeViewNormal.ts';
import { ManorRechargeViewPackage } from './ManorRechargeViewPackage.ts';

declare global {
  interface ApcMembers {
    ManorRechargeView?: typeof ManorRechargeView;
  }
}

type Sections = [ManorRechargeOptionsItem, ManorRechargeOptionsItem, ManorRechargeOptionsItem];
type Currency = WarehouseID.Bean | WarehouseID.Money | WarehouseID.Gold;

const ABOVE_DIALOGS = 50;
const PACKAGE = 0;
const NORMAL = 1;
const MORE = 2;
const CELL = 243;
const GAP = 27;
const COLUMNS = 4;
const FULL_WIDTH = 1093;
/** Left edge of the list, by its number of columns. */
const LEFT = [0, -150, -280, -400, -526] as const;

const STORES = {
  [WarehouseID.Bean]: { title: '游戏豆充值', slot: 'nd_coinInfo', list: 'Bean', load: loadBeans },
  [WarehouseID.Money]: {
    title: '纸币充值',
    slot: 'nd_moneyInfo',
    list: 'Money',
    load: () => loadFarm('paperCoin'),
  },
  [WarehouseID.Gold]: { title: '金条充值', slot: 'nd_goldBarInfo', list: 'Gold', load: () => loadFarm('goldCoin') },
} as const;

async function loadBeans(): Promise<readonly ShopPack[] | undefined> {
  return (await ask(loadBeans, httpSend.getShopData()))?.coin;
}
async function loadFarm(kind: 'paperCoin' | 'goldCoin'): Promise<readonly ShopPack[] | undefined> {
  return (await ask(loadFarm, httpSend.getShopData(kind))) ?? undefined;
}

/** Sorts the offers so that the first half is in the upper row: the list fills its columns from top to bottom. */
export function inTwoRows(packs: readonly ShopPack[], currencyId: number): RechargeOffer[] {
  const half = Math.ceil(packs.length / 2);
  const placeOf = (at: number): number => (at < half ? 2 * at + 1 : 2 * (at - half + 1));
  return packs.map((pack, at) => ({ ...pack, currencyId, index: placeOf(at) })).sort((a, b) => a.index - b.index);
}

/** Sells the farm's currencies for yuan. */
export class ManorRechargeView extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_recharge.view.ManorRechargeView;

  declare extra: { currencyId?: Currency } | null;
  override speicalZIndex = zIndex.UIDialog + ABOVE_DIALOGS;

  @bind(Node) btn_quit!: Node;
  @bind(Label) lbl_title!: Label;
  @bind(Node) nd_money!: Node;
  @bind(ManorRechargeOptionsList, 'list') list!: ManorRechargeOptionsList;

  get currencyId(): Currency {
    const { currencyId } = (this.extra ?? {}) as { currencyId?: Currency };
    return currencyId && currencyId in STORES ? currencyId : WarehouseID.Bean;
  }
  private get offers(): readonly RechargeOffer[] {
    return manorRecharge.normalData.get(this.currencyId) ?? [];
  }
  private get packages(): readonly RechargePackage[] {
    return manorRecharge.packageData.get(this.currencyId) ?? [];
  }

  /** 1 for the smallest amount. */
  private rankOf(amount: number): number {
    return 1 + this.offers.filter(({ reward }) => reward < amount).length;
  }

  override async onAsync(): Promise<void> {
    const [packs = [], packages] = await this.load();
    this.take(packs, packages ?? []);
  }

  private load() {
    const { currencyId } = this;
    return Promise.all([STORES[currencyId].load(), readWeb(this, () => httpSend.getFarmPackages(currencyId))]);
  }

  private take(packs: readonly ShopPack[], packages: readonly FarmPackage[]): void {
    const { currencyId } = this;
    const { list } = STORES[currencyId];
    manorRecharge[`${list}Data`] = inTwoRows(packs, currencyId);
    manorRecharge[`${list}PackageData`] = packages.map((pack) => ({ ...pack, currencyId }));
    manorRecharge.initData();
  }

  /**
   * Loads the offers again after a purchase: the bonus of a first purchase is gone, and a new noble gets larger packages.
   */
  private async renew(): Promise<void> {
    this._initList();
    const [packs, packages] = await this.load();
    if (!packs || !packages || !this.isValid) return;
    this.take(packs, packages);
    this._initList();
  }

  override onInit(): void {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_recharge_exposure);
    this.lbl_title.string = STORES[this.currencyId].title;
    onTap(this.btn_quit, () => this.onClickClose(), this);
  }

  override onOpen(): void {
    for (const slot of this.nd_money.children) slot.active = slot.name === STORES[this.currencyId].slot;
    // Exactly this number of columns fits, so that no further one shows at the edge.
    this.list.expansionSize = { width: COLUMNS * (CELL + GAP), height: this.list.expansionSize.height };
    this._initList();
  }

  override onClose(): void {
    farm.player?.warehouse.refreshArrayBean([
      WarehouseID.Money,
      WarehouseID.Bean,
      WarehouseID.ManorExp,
      WarehouseID.Gold,
    ]);
    flyCoin2.setNewKey(FlyCoinKey.Manor);
  }

  _initList(): void {
    const { list, offers, packages } = this;
    list.initList();
    const [large, normal, more] = [PACKAGE, NORMAL, MORE].map((at) => list.comp_optionsItem[at]!) as Sections;
    large.showIndexs = manorRecharge.showPackageIndexs(this.currencyId);
    large.numItems = packages.length;
    normal.numItems = offers.length;
    const isAll =
      list.displayExpansionSize || list.freeSpace >= (offers.length - normal.initMaxNums) * normal.occupiedSpace;
    more.numItems = isAll ? 0 : 1;
    if (list.displayExpansionSize) return;
    const columns = Math.ceil((offers.length + more.numItems) / 2) + packages.length;
    const width = columns >= COLUMNS ? FULL_WIDTH : CELL * columns + GAP * Math.max(0, columns - 1);
    list.indentSize = { width, height: list.indentSize.height };
    list.node.x = LEFT[Math.min(columns, COLUMNS)]!;
  }

  onRenderRechargePackage(cell: Node, index: number): void {
    const pack = this.packages[index];
    if (pack) cell.getComponentInChildren(ManorRechargeViewPackage)!.initUi(pack, this.rankOf(pack.reward));
  }

  onRenderRechargeNormal(cell: Node, index: number): void {
    const offer = this.offers[index];
    if (offer)
      cell
        .getComponentInChildren(ManorRechargeViewNormal)!
        .initUi(offer, this.rankOf(offer.reward), () => this.isValid && this.renew());
  }

  onRenderRechargeMore(cell: Node): void {
    onTap(cell, () => this.toExpansion(), this);
  }

  toExpansion(): void {
    this.list.comp_optionsItem[MORE]!.numItems = 0;
    this.list.displayExpansionSize = true;
  }
}

apc.defineVar('ManorRechargeView', ManorRechargeView);
skipManager.registerForUILayer(SkipID.ManorRechargeView, ManorRechargeView);
