import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { ShopPage } from '#client/src/common/shopPages.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { maySell } from '../../common/selling.ts';
import { moduleDispatcher } from '../../framework/res/ModuleDispatcher.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';

declare global {
  interface ApcMembers {
    InsufficientCashDialog?: typeof InsufficientCashDialog;
    InsufficientType: typeof InsufficientType;
  }
}

/** Item ids of the currencies. */
export enum InsufficientType {
  Diamond = 5,
  Bean = 50,
  Money = 10000,
  Gold = 10003,
}

interface Shortage {
  type: number;
  /** Called when the player opens the shop. */
  call?: () => void;
  backCall?: () => void;
}

/** Name and shop page. */
const CURRENCIES: Readonly<Record<number, readonly [name: string, page: ShopPage]>> = {
  [InsufficientType.Money]: ['纸币', ShopPage.money],
  [InsufficientType.Gold]: ['金条', ShopPage.gold],
  [InsufficientType.Bean]: ['游戏豆', ShopPage.beans],
  [InsufficientType.Diamond]: ['钻石', ShopPage.diamonds],
};
const UNKNOWN = ['钻石', ShopPage.beans] as const;
const PICTURE_SIZE = 130;

/** Tells the player that a currency is short, and leads to the shop. */
export class InsufficientCashDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_common.view.insufficientCash_dialog.InsufficientCashDialog;

  declare extra: Shortage;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_goShop!: Node;
  @bind(Label) lbl_title!: Label;
  @bind(Label) lbl_desc!: Label;
  @bind(Node) sp_icon!: Node;

  static showUI(type: number = InsufficientType.Money, call?: () => void, backCall?: () => void): void {
    if (maySell()) void ui.waitsOpen(InsufficientCashDialog, { type, call, backCall });
    else toast.show('货币不足');
  }

  override onOpen(): void {
    farm.manor?.audio.playManorAudio(ManorAudioID.Prohibit);
    const { type, call, backCall } = this.extra;
    const [name, page] = CURRENCIES[type] ?? UNKNOWN;
    this.lbl_title.string = `${name}不足`;
    this.lbl_desc.string = `想要增加更多${name}吗?`;
    if (type in CURRENCIES) showGood(this.sp_icon, { id: type }, this.retainer, PICTURE_SIZE);
    const leave = (): void => {
      backCall?.();
      this.onClickClose();
    };
    onTap(this.btn_close, leave, this);
    onTap(
      this.btn_goShop,
      () => {
        leave();
        void moduleDispatcher.showShop(page);
        call?.();
      },
      this,
    );
  }
}

apc.defineVar('InsufficientCashDialog', InsufficientCashDialog);
apc.defineVar('InsufficientType', InsufficientType);
