import { bind, Label, Node } from '#engine';
import { canPay } from '#client/core/data/purse.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { askForDiamonds } from '#client/src/common/askForDiamonds.ts';
import { getGameMinCoin } from '#client/src/common/mod/functions/rooms.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { maySell } from '#client/src/common/selling.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { ask } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { openCheer } from '../../../openRoom/cheer/openCheer.ts';
import { rData } from '../../tableinfo/RData.ts';
import { forShape, Shape } from '../../ui/shape.ts';
import { BeanOffers } from '../beanOffers.ts';
import { goNext } from '../nextGame.ts';

/** Countdown on the button. Nothing happens at its end. */
const COUNT_DOWN_MS = 15_000;
const WIDE_CHEER_X = -650;
const TO_LOBBY = 0;

/** Buttons at the foot of the normal result panel. */
export class RoomResultBottomArea extends XComponent {
  @bind(Node) btn_quitRoom!: Node;
  @bind(Node) btn_goOther!: Node;
  @bind(Node) btn_change!: Node;
  @bind(Node) btn_addBean!: Node;
  @bind(Node) btn_next!: Node;
  @bind(Node) btn_cheer!: Node;
  @bind(Node) btn_xipai!: Node;
  @bind(Node) nd_diamond!: Node;
  @bind(Label) lbl_btntxt02!: Label;
  @bind(Label) lbl_time!: Label;

  private readonly offers = new BeanOffers();
  private deadline = 0;
  /** True while one of the buttons waits for a reply. */
  private isBusy = false;

  override onLoad(): void {
    super.onLoad();
    this.onTap(this.btn_quitRoom, () => this.alone(() => rData.quitRoomFormQuitType(TO_LOBBY)));
    this.onTap(this.btn_next, () => goNext());
    this.onTap(this.btn_change, () => goNext());
    this.onTap(this.btn_goOther, () => this.goOther());
    this.onTap(this.btn_addBean, () => this.offers.next());
    this.onTap(this.btn_cheer, () => this.alone(() => openCheer(this)));
    this.onTap(this.btn_xipai, () => this.alone(() => this.shuffle()));
    this.echo(() => this.showWays());
    this.btn_cheer.active = !SwitchControl.isReviewed;
  }

  /** Ignores taps while a request is running. */
  private onTap(button: Node, action: () => void): void {
    onTap(button, () => {
      if (this.isBusy) return;
      action();
    });
  }

  private alone(action: () => Promise<unknown>): void {
    this.isBusy = true;
    void action().finally(() => (this.isBusy = false));
  }

  override start(): void {
    if (rData.gamePattern <= 1) return;
    const { x } = this.btn_cheer;
    forShape(this, (shape) => (this.btn_cheer.x = shape === Shape.long ? WIDE_CHEER_X : x));
  }

  private get isAffordable(): boolean {
    return user.updateNewRich.coin >= getGameMinCoin(rData.gametype);
  }

  init(): void {
    this.showWays();
    this.showPrice();
    this.deadline = serverNow() + COUNT_DOWN_MS;
    this.lbl_time.string = '15';
    this.schedule(this.tick, 1);
  }

  private readonly tick = (): void => {
    const left = Math.max(0, Math.floor((this.deadline - serverNow()) / 1000));
    this.lbl_time.string = String(left);
    if (left === 0) this.unschedule(this.tick);
  };

  /** Beans may arrive while the result is open: aid, returned losses, savings. */
  private showWays(): void {
    const { isAffordable } = this;
    const mayGoOn = rData.resultInfo.isWin || isAffordable;
    this.btn_goOther.active = !mayGoOn;
    this.btn_addBean.active = !mayGoOn && maySell();
    this.btn_change.active = this.btn_next.active = mayGoOn;
    this.btn_xipai.active = isAffordable && SwitchControl.xipaiOpen === 1 && !SwitchControl.isReviewed;
  }

  private showPrice(): void {
    const { freeCount, price } = ModData.xipaiData;
    this.nd_diamond.active = freeCount === 0;
    this.lbl_btntxt02.string = `x${freeCount === 0 ? price : 1}`;
  }

  /** The server chooses the table. */
  private goOther(): void {
    rData.changeTable();
    goNext();
  }

  private async shuffle(): Promise<void> {
    const { xipaiData } = ModData;
    if (xipaiData.freeCount <= 0 && !canPay(xipaiData.price)) {
      askForDiamonds();
      return;
    }
    if (!(await ask(this, () => httpSend.xipai(), {}, { late: true }))) return;
    xipaiData.freeCount = Math.max(0, xipaiData.freeCount - 1);
    // If the next match has already started, the cards are shuffled for the one after it.
    rData.shuffleNext(true);
    if (this.isValid) goNext();
  }
}
