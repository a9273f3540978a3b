import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { mathSurplusFlower } from '#client/src/common/mod/functions/flowers.ts';
import { application } from '#client/src/framework/sdk/app/app-entry.ts';

declare global {
  interface Doors {
    KsongQuitDialog2?: typeof KsongQuitDialog2;
  }
}

/** Shown before the player returns to the karaoke app while there are flowers left to win today. */
export class KsongQuitDialog2 extends UIDialog {
  static override PrefabRoute = R['activity-assets'].kSongQuitDialog.prefab.kSongQuitDialog2;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_quit!: Node;
  @bind(Node) btn_goon!: Node;
  @bind(Label) lbl_flowerCount!: Label;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_goon, this.onClickClose, this);
    onTap(this.btn_quit, () => application.ins.exit(), this);
    this.lbl_flowerCount.string = '';
  }

  override async onOpen(): Promise<void> {
    const count = await mathSurplusFlower();
    if (this.isValid) this.lbl_flowerCount.string = String(count);
  }
}

apc.defineVar('KsongQuitDialog2', KsongQuitDialog2);
