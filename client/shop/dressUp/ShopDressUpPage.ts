import { bind, Label, Node, type Toggle } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { canPay, forceUpdateMoney } from '#client/core/data/purse.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { view } from '#client/framework/view/View.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { tipsUI } from '#client/src/common/mod/TipsDialog.ts';
import { showFace } from '#client/src/common/visual/showPicture.ts';
import { application } from '#client/src/framework/sdk/app/app-entry.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { device } from '#client/src/framework/sdk/device/device-entry.ts';
import { readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { GoodKind } from '#protocol/numbers.ts';
import { CARD } from '../core/Counter.ts';
import { ShopDressUpItem } from './ShopDressUpItem.ts';
import { buySkin, type SkinOffer } from './skinSale.ts';

declare global {
  interface ApcMembers {
    ShopDressUpPage: typeof ShopDressUpPage;
  }
}

const PREVIEW = 190;
/** Minimum width of the details, and their distance from the list. */
const DETAILS = 254;
const BESIDE = 10;
const FACE = 100;

/** The shop's page with frames, clocks and bubbles. */
export class ShopDressUpPage extends XComponent {
  static readonly PrefabRoute = R['shop-assets'].dressUp.prefab.shopDressUpPage;

  @bind(Node) node_title!: Node;
  @bind(List) list!: List;
  @bind(Node) nd_card!: Node;
  @bind(Node) node_details!: Node;
  @bind(Label) lab_title!: Label;
  @bind(Label) lab_des!: Label;
  @bind(Node) nd_preview!: Node;
  @bind(Node) node_head!: Node;
  @bind(Label) lab_clock!: Label;
  @bind(Node) price_bg!: Node;
  @bind(Node) btn_purchase!: Node;
  @bind(Label) lab_price!: Label;
  @bind(Node) nd_have!: Node;

  private kind: number = GoodKind.Border;
  /** The items of the selected kind. A missing list is requested again. */
  private offers: SkinOffer[] = [];
  private readonly selected = new Map<number, number>();
  private isBusy = false;
  /** The item whose payment is under way. */
  private unpaid: SkinOffer | null = null;

  override onLoad(): void {
    super.onLoad();
    this.retainer.on('SHOP_UPGATE_DRESSUP', () => void this.initDressUpUi(), this);
    onTap(this.btn_purchase, () => this.offer && this.buy(this.offer), this);
    this.node_details.active = false;
    this.retainer.on(view.adapter.event.ON_RESIZED, this.fit, this);
    this.fit();
  }

  /** Fits as many items into a row as there is room for beside the details. */
  private fit(): void {
    const { width } = this.node.parent!;
    const step = CARD.w + this.list.spacing.x;
    const columns = Math.floor((width - DETAILS) / step);
    const room = columns * step;
    const left = -width / 2;
    this.node_title.x = left + 4;
    this.list.columns = columns;
    this.list.node.width = this.list.node.getChildByName('view')!.width = room;
    this.list.node.getChildByName('view')!.x = -room / 2;
    this.list.node.x = left + room / 2;
    this.nd_card.width = width - room - BESIDE;
    this.nd_card.x = (width - this.nd_card.width) / 2;
  }

  override onEnable(): void {
    application.ins.onShow(this.onReturn);
    void this.initDressUpUi();
  }

  override onDisable(): void {
    application.ins.offShow(this.onReturn);
    this.unpaid = null;
  }

  /**
   * On Apple devices the player pays outside of the program, and the host doesn't report the result, so it is checked on the
   * return.
   */
  private readonly onReturn = (): void => {
    const isOutside = device.ins.isIOS() && isThisPfid([ChannelType.WechatGame]);
    if (isOutside && this.unpaid) void this.buy(this.unpaid);
  };

  onKind(_tab: Toggle, data: string): void {
    playClickAudio();
    this.kind = Number(data);
    void this.initDressUpUi();
  }

  async initDressUpUi(): Promise<void> {
    const { kind } = this;
    const offers = await readWeb(this, () => httpSend.getShopDressUp(kind));
    if (!this.isValid) return;
    if (kind !== this.kind) {
      // Delayed, because a second request is refused while the first one is running.
      void this.initDressUpUi();
      return;
    }
    if (!offers) return;
    const isOther = this.offers[0]?.type !== kind;
    this.offers = offers.map((offer) => ({ ...offer, type: kind }));
    this.list.numItems = this.offers.length;
    if (isOther) this.list.scrollTo(0);
    this._updateDetails();
  }

  private get index(): number {
    const index = this.selected.get(this.kind) ?? 0;
    return index < this.offers.length ? index : 0;
  }

  private get offer(): SkinOffer | undefined {
    return this.offers[this.index];
  }

  dressUpRender(cell: Node, index: number): void {
    const offer = this.offers[index]!;
    const select = (): void => this.select(index);
    cell.getComponent(ShopDressUpItem)!.initData(offer, index, this.index, select, () => this.ask(offer));
  }

  private select(index: number): void {
    this.selected.set(this.kind, index);
    for (const cell of this.list.content.children) {
      const item = cell.getComponent(ShopDressUpItem);
      if (item) item.sellect_Item.active = item.index === index;
    }
    this._updateDetails();
  }

  _updateDetails(): void {
    const { offer } = this;
    this.node_details.active = offer !== undefined;
    if (!offer) return;
    const { type, id, name, tips, price, origin, discount, status } = offer;
    this.lab_title.string = name;
    this.lab_des.string = tips;
    this.price_bg.active = discount > 0 && status === 0;
    NodeTool.setLabelForChild(this.price_bg, `原价${origin}`);
    this.lab_price.string = String(price);
    this.btn_purchase.active = status === 0;
    this.nd_have.active = status !== 0;
    this.node_head.active = type === GoodKind.Border;
    if (type === GoodKind.Border) void showFace(this.node_head, this.retainer, user.uface, FACE);
    this.lab_clock.node.active = type === GoodKind.Clock;
    this.lab_clock.node.color = apc.dressUpCfg!.getTtileCfg(type, id)?.color ?? 0;
    apc.dressUpCfg!.loadDress(this.nd_preview, type, id, this.retainer, () =>
      apc.dressUpCfg!.fit(this.nd_preview, PREVIEW),
    );
  }

  // ---- buying

  /** Buying from the list needs a confirmation, unless diamonds are missing, which asks anyway. */
  private ask(offer: SkinOffer): void {
    playClickAudio();
    if (!canPay(offer.price)) void this.buy(offer);
    else tipsUI.ask(`是否花费${offer.price}钻石购买${offer.name}`, () => void this.buy(offer));
  }

  private async buy(offer: SkinOffer): Promise<void> {
    if (this.isBusy) return;
    this.isBusy = true;
    const onBought = (): void => {
      this.unpaid = null;
      forceUpdateMoney();
      if (this.isValid) void this.initDressUpUi();
    };
    await buySkin(offer, onBought, () => (this.unpaid = offer));
    this.isBusy = false;
  }
}

apc.defineVar('ShopDressUpPage', ShopDressUpPage);
