import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { ShopPage } from '#client/src/common/shopPages.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { moduleDispatcher } from '#client/src/framework/res/ModuleDispatcher.ts';

declare global {
  interface Doors {
    upPointsDialog?: typeof upPointsDialog;
  }
}

const SCORE_CARD = 100;

/** Shown after a lost stamina challenge: ways to earn more title score. */
export class upPointsDialog extends UIDialog {
  static override PrefabRoute = R['room-activityAssets'].upPointsDialog.prefab.upPointsDialog;
  @bind(Node, 'btn_close') close_btn!: Node;
  @bind(Node) btn_vip!: Node;
  @bind(Node) btn_prop!: Node;
  @bind(Node) icon_prop!: Node;
  @bind(Label) name_prop!: Label;

  override onInit(): void {
    for (const button of [this.close_btn, this.btn_vip]) onTap(button, this.onClickClose, this);
    onTap(this.btn_prop, this.openShop, this);
    this.name_prop.string = '道具卡加成30%';
    showGood(this.icon_prop, { id: SCORE_CARD }, this.retainer, 80);
  }

  private openShop(): void {
    void moduleDispatcher.showShop(ShopPage.props);
    this.onClickClose();
  }
}

apc.defineVar('upPointsDialog', upPointsDialog);
