import { bind, bindAll, instantiate, Node, ScrollView, Toggle } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { forceUpdateMoney } from '#client/core/data/purse.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { apc } from '#client/framework/apc.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { onNewDay } from '#client/src/common/newDay.ts';
import { ShopPage } from '#client/src/common/shopPages.ts';
import BiReportMgr from '#client/src/framework/BI_report/BiReportMgr.ts';
import BiReportName from '#client/src/framework/BI_report/BiReportName.ts';
import { application } from '#client/src/framework/sdk/app/app-entry.ts';
import { FlyCoinKey } from '#client/src/framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '#client/src/framework/view/flycoin/FlyCoinControl2.ts';
import { readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { Scene } from '#protocol/numbers.ts';
import { ExchangeItem } from '../cells/ExchangeItem.ts';
import { ManorRechargeViewNormalNew } from '../cells/ManorRechargeViewNormalNew.ts';
import { NewShopItem } from '../cells/NewShopItem.ts';
import { PropItem } from '../cells/PropItem.ts';
import { ShopDressUpPage } from '../dressUp/ShopDressUpPage.ts';
import { ExchangeRecordDialog } from '../exchange/ExchangeRecordDialog.ts';
import { Counter } from './Counter.ts';
import { isWebPage, loadProps, noRows, type PageBonus, type PropOffer, ShopItemData, type WebPage } from './pages.ts';

declare global {
  interface Doors {
    NewShopView?: typeof NewShopView;
  }
  interface HubEvents {
    /** A purchase for yuan has been made. */
    SHOP_UPDATE_SHOP: [];
    /** Coupons were spent: 1 for goods that arrive at once, 2 for goods with an address. */
    SHOP_UPDATE_EXCHANGE: [kind: number];
    SHOP_UPGATE_DRESSUP: [];
    SHOP_PAGE_CHANGE: [page?: number];
  }
}

const GAP = 14;

/** The shop. Each page loads when it is first shown. */
export class NewShopView extends UIDialog {
  static override PrefabRoute = R['shop-assets'].core.prefab.newShopView;

  declare extra: { showPage?: number } | null;
  override touchMask = false;
  override needTween = false;
  @bind(Node) btn_quit!: Node;
  @bind(Node) btn_safebox!: Node;
  @bind(Node) btn_record!: Node;
  @bind(Node) nd_purse!: Node;
  @bind(ScrollView) comp_btnSelectScrollView!: ScrollView;
  @bindAll(Toggle, 'comp_btnSelectScrollView/view/content') btn_selectArr!: Toggle[];
  @bind(Counter, 'nd_counter') counter!: Counter;
  @bindAll(Node, 'nd_areas') node_showAreaArr!: Node[];
  @bind(Node) lbl_empty!: Node;

  readonly rows = noRows();
  readonly add: Partial<Record<ShopPage, PageBonus>> = {};
  propData: PropOffer[] = [];
  /** The page that was requested last. `previewPage` is the one that is shown. */
  nowPage = -1;
  previewPage = -1;
  _lastFlyCoinkey: FlyCoinKey = FlyCoinKey.Hall;
  private products: Promise<void> | null = null;
  private readonly onshowFn = (): void => this.onshowUpdateMoney();

  // Opening and closing

  override onInit(): void {
    this._lastFlyCoinkey = flyCoin2.getNowKey();
    flyCoin2.setNewKey(FlyCoinKey.Shop);
    onTap(this.btn_quit, this.quitShop, this);
    onTap(this.btn_safebox, this.onSafeBox, this);
    onTap(this.btn_record, this.onRecord, this);
    // Updates the prices: members get more for their money, and the first purchase doubles.
    for (const event of ['SHOP_UPDATE_SHOP', 'UPDATE_VIP_INFO'] as const)
      this.retainer.on(event, () => void this.fleshShopData(), this);
    this.retainer.on('SHOP_UPDATE_EXCHANGE', () => void this.fleshExchangeData(), this);
    this.retainer.on('SHOP_TOSECONDHALL', this.quitShop, this);
    this.retainer.on('SHOP_PAGE_CHANGE', (page) => this.exchangeInit(page), this);
    onNewDay(this, () => this.rows[ShopPage.exchange] && this.fleshExchangeData());
    application.ins.onShow(this.onshowFn);
    this.hideClosedPages();
    forceUpdateMoney();
    this.switchInit();
  }

  override onOpen(): void {
    BiReportMgr.reportEvent(BiReportName.reportName.new_shop_exposure);
    this.fitPurse();
  }

  /** Leaves room for the buttons beside the farm's currencies. */
  private fitPurse(): void {
    this.nd_purse.layout!.updateLayout();
    for (const { parent } of [this.btn_record, this.nd_purse]) parent!.widget!.updateAlignment();
    const button = this.btn_record.getBoundingBoxToWorld();
    const purse = this.nd_purse.getBoundingBoxToWorld();
    const room = purse.x + purse.width - button.x - button.width - GAP;
    this.nd_purse.scale = Math.min(1, room / purse.width);
  }

  override onClose(): void {
    flyCoin2.setNewKey(this._lastFlyCoinkey);
    application.ins.offShow(this.onshowFn);
    events.emit('SHOP_QUIT');
  }

  quitShop(): void {
    playClickAudio();
    ui.close(this);
  }

  private hideClosedPages(): void {
    const inFarm = game.SCENE === Scene.Farm;
    const isOpen = { [ShopPage.dress]: Boolean(ShopDressUpPage), [ShopPage.gold]: inFarm, [ShopPage.money]: inFarm };
    for (const [page, open] of Object.entries(isOpen)) this.btn_selectArr[Number(page)]!.node.active = open;
  }

  // Pages

  switchInit(): void {
    for (const area of this.node_showAreaArr) area.active = false;
    const wanted = this.extra?.showPage ?? 0;
    const isThere = wanted in this.node_showAreaArr && (wanted !== ShopPage.dress || ShopDressUpPage);
    this.exchangeInit(isThere ? wanted : ShopPage.beans);
  }

  /** Opens a page from code. */
  exchangeInit(page: number = ShopPage.diamonds): void {
    void this.onClickSelectBtn(page, null);
  }

  onTab(_tab: Toggle, page: string): void {
    void this.onClickSelectBtn(Number(page), {});
  }

  /** `event`: the player's tap; null for calls from code. */
  async onClickSelectBtn(page: ShopPage, event: object | null): Promise<void> {
    if (event) playClickAudio();
    else this.scrollToTab(page);
    this.nowPage = page;
    const isThere = page === this.previewPage || (await this.load(page));
    if (!this.isValid || this.nowPage !== page) return;
    if (isThere) this.showPage(page);
    // The page couldn't load, so the old one stays selected.
    else this.nowPage = this.previewPage;
    const tab = this.btn_selectArr[this.nowPage];
    if (tab) tab.isChecked = true;
  }

  private scrollToTab(page: ShopPage): void {
    const last = this.btn_selectArr.length - 1;
    const isAtEnd = page === 0 || page === last;
    // Needed while the shop opens, because the tabs have no positions yet.
    this.comp_btnSelectScrollView.content.layout!.updateLayout();
    this.comp_btnSelectScrollView.scrollToPercentVertical(1 - page / last, isAtEnd ? 0 : 0.1);
  }

  private async load(page: ShopPage): Promise<boolean> {
    if (page === ShopPage.props) {
      if (this.propData.length === 0) this.propData = (await loadProps()) ?? [];
      return true;
    }
    if (page === ShopPage.dress) return this.loadDressPage();
    if (!isWebPage(page)) return false;
    if (!this.rows[page]) await (page === ShopPage.exchange ? this.loadExchange() : this.loadProducts());
    return this.rows[page] !== null;
  }

  /** One reply has the goods of four pages. Calls during the request wait for the same reply. */
  private loadProducts(): Promise<void> {
    this.products ??= this.askForProducts().finally(() => (this.products = null));
    return this.products;
  }

  private async askForProducts(): Promise<void> {
    const offers = await readWeb(this, () => httpSend.getShopData());
    if (!offers) return;
    const { coin, diamond, goldExchange, paperExchange, coinAdd, diamondAdd } = offers;
    this.rows[ShopPage.beans] = coin;
    this.rows[ShopPage.diamonds] = diamond;
    this.rows[ShopPage.gold] = goldExchange;
    this.rows[ShopPage.money] = paperExchange;
    this.add[ShopPage.beans] = coinAdd;
    this.add[ShopPage.diamonds] = diamondAdd;
  }

  private async loadExchange(): Promise<void> {
    const offers = await readWeb(this, () => httpSend.getExchangeInitData());
    if (offers) this.rows[ShopPage.exchange] = offers;
  }

  /** The page for clothes is a prefab of its own. */
  private async loadDressPage(): Promise<boolean> {
    const area = this.node_showAreaArr[ShopPage.dress]!;
    const route = ShopDressUpPage.PrefabRoute;
    if (!route || area.children.length > 0) return Boolean(route);
    const { value: prefab } = await this.retainer.load(route);
    if (!this.isValid) return false;
    if (!prefab) toast.show('网络开小差了,请重试');
    else if (area.children.length === 0) area.addChild(instantiate(prefab));
    return Boolean(prefab);
  }

  private showPage(page: ShopPage): void {
    const previous = this.node_showAreaArr[this.previewPage];
    if (previous) previous.active = false;
    this.node_showAreaArr[page]!.active = true;
    this.previewPage = page;
    this.fill(page);
  }

  private countOf(page: ShopPage): number {
    return page === ShopPage.props ? this.propData.length : isWebPage(page) ? (this.rows[page]?.length ?? 0) : 0;
  }

  private fill(page: ShopPage): void {
    const list = this.node_showAreaArr[page]!.getComponent(List);
    if (list) list.numItems = this.countOf(page);
    if (page === this.previewPage) this.lbl_empty.active = page !== ShopPage.dress && this.countOf(page) === 0;
  }

  // Rows

  beansRender(cell: Node, index: number): void {
    this.renderProduct(cell, index, ShopPage.beans);
  }

  diamondsRender(cell: Node, index: number): void {
    this.renderProduct(cell, index, ShopPage.diamonds);
  }

  private renderProduct(cell: Node, index: number, page: ShopPage.beans | ShopPage.diamonds): void {
    const row = this.rows[page]?.[index];
    if (!row) return;
    const item = cell.getComponent(NewShopItem)!;
    item.shopindex = index;
    item.init(ShopItemData.of(page === ShopPage.beans ? 1 : 2, row), this.add[page] ?? null);
  }

  propRender(cell: Node, index: number): void {
    const row = this.rows[ShopPage.exchange]?.[index];
    if (row) cell.getComponent(ExchangeItem)!.init(row, 1, index);
  }

  propGiftBoxRender(cell: Node, index: number): void {
    const item = cell.getComponent(PropItem)!;
    item.setIndex(index);
    item.initData(this.propData[index]!);
  }

  onRenderRechargeNormalGold(cell: Node, index: number): void {
    this.renderCurrency(cell, index, ShopPage.gold);
  }

  onRenderRechargeNormalMoney(cell: Node, index: number): void {
    this.renderCurrency(cell, index, ShopPage.money);
  }

  private renderCurrency(cell: Node, index: number, page: WebPage & (ShopPage.gold | ShopPage.money)): void {
    const row = this.rows[page]?.[index];
    if (row) cell.getComponent(ManorRechargeViewNormalNew)!.initUi(row, index + 1);
  }

  // Updates

  async fleshShopData(): Promise<void> {
    await this.loadProducts();
    if (this.isValid) for (const page of [ShopPage.beans, ShopPage.diamonds]) this.fill(page);
  }

  async fleshExchangeData(): Promise<void> {
    await this.loadExchange();
    if (this.isValid) this.fill(ShopPage.exchange);
  }

  onshowUpdateMoney(): void {
    forceUpdateMoney();
    void this.fleshShopData();
  }

  // Buttons

  /** The safe box is disabled during a hand. */
  onSafeBox(): void {
    const isFree = game.SCENE !== Scene.Room || table.isBetweenHands || table.isNotPlayInGame();
    if (isFree) void ui.waitsOpen(apc.SafeBoxDialog);
  }

  onRecord(): void {
    void ui.waitsOpen(ExchangeRecordDialog);
  }
}

apc.defineVar('NewShopView', NewShopView);
