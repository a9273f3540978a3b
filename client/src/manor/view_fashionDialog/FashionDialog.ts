import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { SkipID, skipManager, SkipSkinUiID } from '../core/skip/SkipManager.ts';
import { FashionPage } from './FashionPage.ts';

/** The farmer's clothes as a dialog of its own. */
export class FashionDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_fashionDialog.view.FashionDialog;

  declare extra: { selectId?: number } | null;
  @bind(Node) btn_close!: Node;
  @bind(FashionPage) page!: FashionPage;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    this.page.leave = () => this.isValid && this.onClickClose();
    this.page.init(this.extra?.selectId);
  }
}

skipManager.registerForUILayer(SkipID.FashionDialog, FashionDialog);
skipManager.registerForSkinsUi(SkipSkinUiID.RoleSkin, SkipID.FashionDialog);
