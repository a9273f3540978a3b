import { bind, Label, Node, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { ModLoadAsset } from '../../common/mod/ModLoadAsset.ts';
import { flyCoin2 } from '../../framework/view/flycoin/FlyCoinControl2.ts';
import { buildingConfigTable } from '../../generated/BuildingConfigTable/BuildingConfigTable.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';

const ROOM = 210;

/** Asks the player to confirm the sale of a decoration. */
export class TrimmingDeleteDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_trimming.view.TrimmingDeleteDialog.TrimmingDeleteDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_sure!: Node;
  @bind(Sprite) sp_icon!: Sprite;
  @bind(Label) lbl_num!: Label;

  private get edit() {
    return farm.map!.buildEditManager;
  }

  override onInit(): void {
    farm.manor?.audio.playManorAudio(ManorAudioID.InterfaceOpen);
    onTap(this.btn_close, this.onClickMask, this);
    onTap(this.btn_sure, () => this._onClickSell(), this);
    const type = this.edit.nowEditItem?.type ?? 0;
    this.lbl_num.string = String(buildingConfigTable.getBuildDataByType(type)?.sell[0]?.[1] ?? 0);
    void ModLoadAsset.loadBuildingsImg(this.retainer, type, 'trimmingDelete').then(({ value }) => {
      if (!value || !this.isValid) return;
      this.sp_icon.spriteFrame = value;
      this.sp_icon.node.scale = Math.min(1, ROOM / value.width, ROOM / value.height);
    });
  }

  private async _onClickSell(): Promise<void> {
    const from = this.node.toWorld();
    const sold = await this.edit.sell();
    if (!sold.ok) {
      if (sold.err) toast.show(sold.err);
      return;
    }
    for (const { id, cnt } of sold.value) flyCoin2.showFly(Number(id), true, from, Number(cnt));
    this.ui_director?.close(this);
    farm.map?.view?.emm?.exitItemEditMode();
  }
}

skipManager.registerForUILayer(SkipID.TrimmingDeleteDialog, TrimmingDeleteDialog);
