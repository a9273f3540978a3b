import { bind, bindAll, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { canPay, takeTotals } from '#client/core/data/purse.ts';
import { serverNow } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { formatNumberWithSeparator } from '#client/framework/shared/utils/amounts.ts';
import { utils } from '#client/framework/shared/utils/utils.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { askForDiamonds, GO_SHOPPING } from '#client/src/common/askForDiamonds.ts';
import { tipsUI } from '#client/src/common/mod/TipsDialog.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { SafeBoxAction, SafeBoxCode } from '#protocol/numbers.ts';
import { PrivilegeCenterDialog } from '../privilegeCenterDialog/PrivilegeCenterDialog.ts';

declare global {
  interface Doors {
    SafeBoxDialog?: typeof SafeBoxDialog;
  }
  interface HubEvents {
    /** The beans in the safe box have changed to this number. */
    SAFEBOX_OPERATION_SUCCESS: [beans: number];
    /** The beans at hand have changed. */
    SAFEBOX_CHANEMONEY: [];
  }
}

/** Numbers with more digits aren't exact. */
const MOST_DIGITS = 15;

/** The safe box, in which players keep beans separately. */
export class SafeBoxDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].safeBoxDialog.prefab.safeBoxDialog;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_deposit!: Node;
  @bind(Node) btn_takeout!: Node;
  @bind(Node) btn_delete!: Node;
  @bind(Node) btn_clear!: Node;
  @bindAll(Node, 'numArr') digits!: Node[];
  @bind(Label) bring_label!: Label;
  @bind(Label) save_label!: Label;
  @bind(Label) input_label!: Label;
  @bind(Label) lbl_autoInTips!: Label;
  @bind(Node) btn_buy!: Node;
  @bind(Label) lbl_price!: Label;
  @bind(Node) btn_help!: Node;

  /** The balances have loaded. */
  isInit = false;
  inputStr = '';
  isOperation = false;
  _price = 20;
  /** End of the automatic store, in seconds since 1970. */
  private storeEnd = 0;

  get inputNum(): number {
    return Number(this.inputStr);
  }

  override onInit(): void {
    const taps: readonly (readonly [Node, () => unknown])[] = [
      [this.btn_deposit, () => this.move(SafeBoxAction.Deposit)],
      [this.btn_takeout, () => this.move(SafeBoxAction.Withdraw)],
      [this.btn_delete, () => this.type(this.inputStr.slice(0, -1))],
      [this.btn_clear, () => this.type('')],
      [this.btn_buy, () => this._onClickBuy()],
      [
        this.btn_help,
        () => ui.waitsOpen(R['activity-assets'].rulesDialog.prefab.rulesDialog, { actType: 'safeboxAutoIn' }),
      ],
      ...this.digits.map((node, digit) => [node, () => this.onDigit(digit)] as const),
    ];
    for (const [node, action] of taps) onTap(node, action, this);
    onTap(this.btn_close, this.onClickClose, this);
    // Beans can't be moved during a hand.
    this.retainer.on('S2C_START_GAME', this.onClickClose, this);
    // Only members can buy the automatic store.
    this.retainer.on('UPDATE_VIP_INFO', this.countDown, this);
    // After a reconnect the balances may have changed, because a request may have arrived before the connection dropped.
    this.retainer.on('S2C_USERINFO', () => this.isOperation || this.init(), this);
    this.echo(() => this.showBeans(user.updateNewRich.coin));
    this.showStore(0);
  }

  override onOpen(): void {
    void this.init();
  }

  private async init(): Promise<void> {
    this.isInit = false;
    const box = await ask(this, socketSend.showSafeBox());
    if (!this.isValid) return;
    if (!box) {
      this.isOperation = false;
      this.showStore(0);
      return;
    }
    const { money, safeBoxMoney, autoSavePrice, autoSafeSaveTime } = box;
    if (money !== user.updateNewRich.coin) takeTotals({ coin: money });
    this.save_label.string = formatNumberWithSeparator(safeBoxMoney);
    this._price = autoSavePrice;
    this.isInit = true;
    this.showBeans(money);
    events.emit('SAFEBOX_OPERATION_SUCCESS', safeBoxMoney);
    this.showStore(autoSafeSaveTime);
  }

  /** Shows the beans at hand, once the balances have loaded. */
  private showBeans(count: number): void {
    if (this.isInit) this.bring_label.string = formatNumberWithSeparator(count);
  }

  // Keypad

  private onDigit(digit: number): void {
    if (this.inputStr.length < MOST_DIGITS) this.type(this.inputStr === '0' ? String(digit) : this.inputStr + digit);
  }

  private type(digits: string): void {
    this.inputStr = digits;
    this.input_label.string = digits && formatNumberWithSeparator(this.inputNum);
  }

  // Automatic store

  private showStore(end: number): void {
    this.storeEnd = end;
    this.unschedule(this.countDown);
    if (this.countDown() > 0) this.schedule(this.countDown, 1);
  }

  private readonly countDown = (): number => {
    const left = Math.floor(this.storeEnd - serverNow() / 1000);
    const isRunning = left > 0;
    if (!isRunning) this.unschedule(this.countDown);
    this.btn_buy.active = !isRunning;
    this.lbl_autoInTips.string = isRunning ? utils.secondeTime2DHMS(left) : '自动储存';
    this.lbl_price.string = String(this._price);
    this.btn_buy.getComponent(Button)!.disable = user.uvip < 0;
    return left;
  };

  private async _onClickBuy(): Promise<void> {
    if (this.isOperation) return;
    if (!canPay(this._price)) askForDiamonds(() => this.onClickClose(), undefined, GO_SHOPPING);
    else await this.operation(SafeBoxAction.Buy, 0);
  }

  // Deposit and withdrawal

  private async move(kind: SafeBoxAction): Promise<void> {
    if (this.isInit && this.inputNum > 0 && !this.isOperation) await this.operation(kind, this.inputNum);
  }

  private async operation(kind: SafeBoxAction, amount: number): Promise<void> {
    this.isOperation = true;
    const reply = await socketSend.handleSafeBox(kind, amount);
    this.isOperation = false;
    if (!reply) toast.show('网络速度较慢，请重新尝试');
    else if (reply.data.code !== SafeBoxCode.Done) this.onRefused(kind, reply.data.code);
    else {
      if (kind !== SafeBoxAction.Buy) {
        toast.show(kind === SafeBoxAction.Deposit ? '存入成功' : '取出成功');
        events.emit('SAFEBOX_CHANEMONEY');
      }
      if (!this.isValid) return;
      this.type('');
      await this.init();
    }
  }

  private onRefused(kind: SafeBoxAction, code: number): void {
    if (code === SafeBoxCode.TooLittle) toast.show(kind === SafeBoxAction.Buy ? '购买失败' : '游戏豆不足');
    else if (code === SafeBoxCode.NotNow) toast.show('操作太快啦，请稍等一下');
    else if (code === SafeBoxCode.MembersOnly && !SwitchControl.isReviewed) {
      tipsUI.show({
        txt: '拥有会员可操作保险箱存豆',
        sureCb: () => void ui.waitsOpen(PrivilegeCenterDialog),
        needSureClose: true,
        btnData: { sureActive: 1, sureBtnX: 0, sureBtnText: 'vip' },
      });
    }
  }
}

apc.defineVar('SafeBoxDialog', SafeBoxDialog);
