import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { ShopPage } from '#client/src/common/shopPages.ts';
import { moduleDispatcher } from '#client/src/framework/res/ModuleDispatcher.ts';
import { PrivilegeCenterDialog } from '../privilegeCenterDialog/PrivilegeCenterDialog.ts';

declare global {
  interface Doors {
    powerUpDialog?: typeof powerUpDialog;
  }
}

/** Explains how to earn more title score, with links. */
export class powerUpDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].powerUpDialog.prefab.powerUpDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node, 'RichText') guide!: Node;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
  }

  onShopProp(): void {
    void moduleDispatcher.showShop(ShopPage.props);
    this.onClickClose();
  }

  onShopVip(): void {
    void ui.waitsOpen(PrivilegeCenterDialog);
    this.onClickClose();
  }
}

apc.defineVar('powerUpDialog', powerUpDialog);
