import { bind, Label, Node, Toggle } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { NO_GOLD_FOR_NAME } from '../core/Manor.ts';
import { InsufficientCashDialog, InsufficientType } from '../view_warehouse/InsufficientCashDialog.ts';

interface Purchase {
  prop: { id: number; cnt: number };
  /** The farm's new name. */
  name: string;
  cb?: () => void;
}

const PAID = 1;
const PICTURE_SIZE = 44;

/** Asks the player to confirm the payment for a new name. */
export class WarmTipsDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_role.view.warmTips_dialog.WarmTipsDialog;

  declare extra: Purchase;
  @bind(Node) sp_item!: Node;
  @bind(Label) lbl_count!: Label;
  @bind(Node) btn_cancel!: Node;
  @bind(Node) btn_sure!: Node;
  @bind(Toggle) btn_toggle!: Toggle;
  /** Set to the current `Manor` if the player has turned off the question for this login. */
  private static silencedFor: object | undefined;

  override onInit(): void {
    onTap(this.btn_cancel, this.onClickClose, this);
    onTap(this.btn_sure, () => this.pay(), this);
    if (!this.extra) return;
    const { id, cnt } = this.extra.prop;
    this.lbl_count.string = String(cnt);
    showGood(this.sp_item, { id }, this.retainer, PICTURE_SIZE);
  }

  /** Asks for confirmation, unless the player has turned it off for this login. */
  static async showUI(purchase: Purchase): Promise<void> {
    if (farm.manor && this.silencedFor === farm.manor) await rename(purchase);
    else await ui.waitsOpen(WarmTipsDialog, purchase);
  }

  private async pay(): Promise<void> {
    if (this.btn_toggle.isChecked) WarmTipsDialog.silencedFor = farm.manor;
    const isRenamed = await rename(this.extra as Purchase, () => this.leave());
    if (isRenamed) this.leave();
  }

  private leave(): void {
    if (this.isValid) this.onClickClose();
  }
}

/** `onShop` is called if gold bars are short and the player opens the shop. */
async function rename({ name, cb }: Purchase, onShop?: () => void): Promise<boolean> {
  const renamed = await farm.manor!.changePlayerInfo(PAID, name);
  if (!renamed.ok) {
    if (renamed.code === NO_GOLD_FOR_NAME) InsufficientCashDialog.showUI(InsufficientType.Gold, onShop);
    return false;
  }
  toast.show('玩家改名成功');
  cb?.();
  return true;
}
