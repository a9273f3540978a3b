import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { ManorRoleEarningsPage } from '../view_role/ManorRoleEarningsPage.ts';

declare global {
  interface ApcMembers {
    EarningsDialog?: typeof EarningsDialog;
  }
}

/** The farm's income as a dialog of its own. The personal centre shows the same page. */
export class EarningsDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_earnings.view.EarningsDialog;
  @bind(Node) btn_close!: Node;
  @bind(ManorRoleEarningsPage) page!: ManorRoleEarningsPage;

  override onInit(): void {
    const leave = (): void => {
      this.onClickClose();
    };
    onTap(this.btn_close, leave, this);
  }

  override onOpen(): void {
    this.page.init();
  }
}

apc.defineVar('EarningsDialog', EarningsDialog);
skipManager.registerForUILayer(SkipID.EarningsDialog, EarningsDialog);
