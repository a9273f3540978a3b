import { bind, bindOptional, Label, Node } from '#engine';
import { canPay } from '#client/core/data/purse.ts';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import type { UILayer } from '#client/framework/ui/UILayer.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { askForDiamonds } from '#client/src/common/askForDiamonds.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { openPropShop } from '../bottom/propShop.ts';
import { hear } from '../hear.ts';
import { moves } from '../moves.ts';
import { rData } from '../tableinfo/RData.ts';
import { isFriendGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { startClock } from './seatClock.ts';

/** Value of `multipleType`. */
const NOT_CHOSEN = 3;
/** Shop ids of the super double in a friend room, and of the goods that it belongs to. */
const SUPER_DOUBLE_SHOP_ID = 109;
const ROOM_GOODS = -1;
const SUPER_DOUBLE_PROP = 52;
/**
 * For this long, a tap may have been meant for 抢地主, which stood in the same place: with four players, the bottom cards turn
 * at once.
 */
const SLIP_SECONDS = 0.5;
/** For this long, a tap buys nothing: a player who bids at the last moment would hit the most expensive button. */
const HASTE_SECONDS = 2;

/** Buttons to double the multiple, or to decline. */
export class DoubleArea extends XComponent {
  @bind(Node) normaldouble_node!: Node;
  @bind(Node) nodouble_node!: Node;
  @bind(Node) superdouble_node!: Node;
  @bind(Node) clock!: Node;
  @bind(Label) lbl_count!: Label;
  @bind(Node) bg_bubble!: Node;
  @bindOptional(Node, 'multiple_tips') tips_bubble: Node | null = null;

  /** The player has chosen, and the server has not replied yet. */
  private isChosen = false;
  private mayChoose = false;
  private mayBuy = false;
  private shop: UILayer | null = null;

  override onLoad(): void {
    super.onLoad();
    this.bindTap(this.normaldouble_node, () => this.choose(1, 0));
    this.bindTap(this.nodouble_node, () => this.choose(0, 0));
    this.bindTap(this.superdouble_node, () => this.chooseSuper());
    this.retainer.on('S2C_MULTIPLE', this.onMultiple, this);
    this.retainer.on('S2C_FIRST_OUTCARDS', this.closeShop, this);
    // The hand may have begun while the connection was lost.
    hear(this, () => TabelState.getMainStatus() === GameState.InGame && this.closeShop(), 'S2C_RECOVER_GAME');
    this.echo(() => this.showSupers());
  }

  private bindTap(button: Node, tap: () => unknown): void {
    NodeTool.onClickEnd(button, () => this.mayChoose && tap(), this);
  }

  override onEnable(): void {
    this.mayBuy = false;
    this.pause();
    this.scheduleOnce(this.letBuy, HASTE_SECONDS);
  }

  override onDisable(): void {
    this.unschedule(this.letChoose);
    this.unschedule(this.letBuy);
    this.clock.active = false;
  }

  /** Ignores the second tap of a double tap. */
  private pause(): void {
    this.mayChoose = false;
    this.scheduleOnce(this.letChoose, SLIP_SECONDS);
  }

  private readonly letChoose = (): void => void (this.mayChoose = true);
  private readonly letBuy = (): void => void (this.mayBuy = true);

  show(): void {
    this.isChosen = false;
    this.checkSelfIsDouble();
    const state = TabelState.getMainStatus();
    const isDoubling = state >= GameState.ShowBottomPoker && state < GameState.InGame;
    if (isDoubling && !this.checkAllDouble()) startClock(this.clock, false);
    this.showSupers();
    // Another shop at this table has replaced the goods meanwhile.
    if (isFriend() && !this.offer) void socketSend.getShopPropInfo(ROOM_GOODS);
  }

  /** Super doubles that the player can use in this room. */
  private get supers(): number {
    const { count_supermulitiple, friendSuperDouble } = rData.propInfo;
    return (isFriend() ? friendSuperDouble : count_supermulitiple).count;
  }

  /** Shows how many there are, or the price where a tap buys one. */
  private showSupers(): void {
    const { supers } = this;
    const isSold = isFriend() && supers === 0;
    NodeTool.setLabel(this.lbl_count, supers);
    this.lbl_count.node.parent!.active = !isSold;
    this.bg_bubble.active = isSold && this.offer !== undefined;
    NodeTool.setLabelForChild(this.bg_bubble, `x${this.offer?.needDiamond ?? 0}`);
  }

  private get offer(): { id: number; needDiamond: number; count: number } | undefined {
    return rData.roomBuyPropData.find(({ shopId }) => shopId === SUPER_DOUBLE_SHOP_ID);
  }

  checkSelfIsDouble(): void {
    const isOpen = rData.getSelfSeat()?.multiple.multipleType === NOT_CHOSEN && !this.isChosen;
    for (const button of [this.normaldouble_node, this.nodouble_node, this.superdouble_node]) button.active = isOpen;
    NodeTool.setActivity(this.tips_bubble, false);
  }

  checkAllDouble(): boolean {
    return rData.Seat.every(({ multiple }) => multiple.multipleType !== NOT_CHOSEN);
  }

  private onMultiple(seat: number): void {
    if (seat === 0) this.isChosen = false;
    if (this.checkAllDouble()) this.clock.active = false;
    this.checkSelfIsDouble();
  }

  private choose(multiple: number, isSuper: number): void {
    if (!this.node.active) return;
    // The server can refuse only a super double.
    this.isChosen = isSuper === 0;
    this.checkSelfIsDouble();
    moves.double(multiple, isSuper);
  }

  private async chooseSuper(): Promise<void> {
    if (!this.node.active) return;
    if (rData.isAtTop()) toast.show('已达封顶倍数，无需超级加倍');
    else if (rData.isAtTop(2)) toast.show('普通加倍即可封顶，无需超级加倍');
    else if (this.supers > 0) this.choose(1, 1);
    else if (isFriend()) {
      if (await this.buySuper()) this.choose(1, 1);
    } else this.shop = await openPropShop(SUPER_DOUBLE_PROP);
  }

  /** The hand begins, and the table needs the player. A payment that is already open may be finished. */
  private closeShop(): void {
    if (this.shop && ui.getDialogs().at(-1) === this.shop) ui.close(this.shop);
    this.shop = null;
  }

  /** Buys a super double for diamonds. */
  private async buySuper(): Promise<boolean> {
    const { offer } = this;
    if (!offer) {
      await socketSend.getShopPropInfo(ROOM_GOODS);
      if (this.isValid) this.showSupers();
      return false;
    }
    if (!canPay(offer.needDiamond)) {
      askForDiamonds();
      return false;
    }
    if (!this.mayBuy) {
      toast.show(`再点一次，花${offer.needDiamond}钻石购买${offer.count}张超级加倍`);
      this.mayBuy = true;
      this.pause();
      return false;
    }
    return Boolean(await ask(this, () => socketSend.getExchangeProp(offer.id, 1)));
  }
}

const isFriend = (): boolean => isFriendGame(rData.gamePattern);
