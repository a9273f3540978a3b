import { bind, EditBox, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { forceUpdateMoney } from '#client/core/data/purse.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { TapGuard } from '#client/framework/shared/TapGuard.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import { ask } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { GoodKind } from '#protocol/numbers.ts';

declare global {
  interface ApcMembers {
    GiftExchangeDialog: typeof GiftExchangeDialog;
  }
}

/** Redeems gift codes. A dialog, or a page of the daily gifts. */
export class GiftExchangeDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].giftExchangeDialog.prefab.giftExchangeDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_exchange!: Node;
  @bind(EditBox) comp_input!: EditBox;
  isDialog = true;
  _exchangeKey = '';
  /** Guards against a second tap, for which the field would be empty already. */
  private readonly taps = new TapGuard();

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_exchange, (tap) => this.taps.run(() => this._onClickExChange(), tap), this);
    this.comp_input.node.on('editing-did-ended', () => (this._exchangeKey = this.comp_input.string), this);
  }

  /** As a page it is started by its parent. */
  override start(): void {
    if (this.isDialog) super.start();
  }

  override onOpen(): void {
    this.touchMask = false;
    this.init();
  }

  init(): void {
    this._exchangeKey = this.comp_input.string = '';
  }

  async _onClickExChange(): Promise<void> {
    const gifts = await ask(this, () => httpSend.exchangeGiftCode(this._exchangeKey), {}, { late: true });
    if (!gifts) return;
    const names = gifts.map(({ rtp, num }) => {
      const { name } = ConfigMgr.getConfigInfo(GoodKind.Item, Number(rtp));
      return `${name}x${calcValueZh(num)}`;
    });
    toast.show(`恭喜获得 ${names.join(' + ')}`);
    forceUpdateMoney();
    if (this.isValid) this.init();
  }
}

apc.defineVar('GiftExchangeDialog', GiftExchangeDialog);
