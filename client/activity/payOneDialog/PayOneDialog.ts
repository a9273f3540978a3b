import { bind, bindAll, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { RoomPayData } from '#client/src/common/gamePush/RoomPayData.ts';
import { ask } from '#client/src/net/ask.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { buyBeans } from '../shared/buyBeans.ts';

declare global {
  interface Doors {
    PayOneDialog?: typeof PayOneDialog;
  }
  interface HubEvents {
    /** Shows the icon that reopens the offer. */
    PAY_ONE_SHOW: [];
    PAY_ONE_HIDE: [];
  }
}

/** Offers the beans of a lost hand and more for a small payment. */
export class PayOneDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].payOneDialog.prefab.payOneDialog;

  declare extra: { isClick?: boolean } | null;
  override touchMask = false;
  @bindAll(Label, ['node_rewardArea/reward0/label', 'node_rewardArea/reward1/label']) rewards!: Label[];
  @bind(Label) lbl_beans!: Label;
  @bind(Label) lbl_price!: Label;
  @bind(Label) label_tips!: Label;
  @bind(Node) btn_buy!: Node;
  @bind(Node) btn_close!: Node;
  _isBuy = false;
  dialogDt: WebPayload<'preference returnSend'> | null = null;

  /** Whether it was opened from the icon. Otherwise the result of the hand waits for it. */
  private get _isClick(): boolean {
    return Boolean(this.extra?.isClick);
  }

  override onInit(): void {
    this.label_tips.string = '可立即返还您在本局输掉的所有游戏豆';
    onTap(this.btn_close, this.leave, this);
    onTap(this.btn_buy, this.buy, this);
    this.retainer.on('LOSS_RETURNED', this.goOn, this);
  }

  override async onAsync(): Promise<void> {
    const { baseScore, changeMoney } = RoomPayData.payOneData;
    this.dialogDt = await ask(this, RoomPayData.getInit(baseScore, Math.abs(changeMoney)));
  }

  override onOpen(): void {
    if (this.dialogDt) this.fill(this.dialogDt);
    else this.goOn();
  }

  override onClose(): void {
    RoomPayData.payOneShowType = 0;
  }

  private fill({ reward, price }: WebPayload<'preference returnSend'>): void {
    const lost = Math.abs(RoomPayData.payOneData.changeMoney);
    const beans = reward[0]?.num ?? 0;
    this.lbl_beans.string = calcValueZh(beans);
    this.lbl_price.string = String(price);
    this.rewards[0]!.string = `返还${calcValueZh(lost)}`;
    this.rewards[1]!.string = `加赠${calcValueZh(beans - lost)}`;
  }

  private buy(): void {
    if (!this.dialogDt) return;
    buyBeans(this.dialogDt, '免输', () => {
      this._isBuy = true;
      if (!this._isClick) leaveNothingToReturn();
      if (this.isValid) this.leave();
      events.emit('PAY_ONE_HIDE');
    });
  }

  private leave(): void {
    if (!this._isClick && !this._isBuy) events.emit('PAY_ONE_SHOW');
    this.goOn();
  }

  private goOn(): void {
    this.onClickClose();
    if (!this._isClick) events.emit('GET_RESULTREWARD_LATER');
  }
}

/** The lost beans were bought back, so the result offers a look at the bottom cards instead. */
function leaveNothingToReturn(): void {
  table.takeOffer();
  apc.rData?.resultScoreInfo.takeBack();
}

apc.defineVar('PayOneDialog', PayOneDialog);
