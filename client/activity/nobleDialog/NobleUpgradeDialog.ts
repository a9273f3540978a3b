import { bind, Label, Node, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { playGain } from '#client/framework/audio/clicks.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { nobleControl } from '#client/src/common/noble/NobleControl.ts';
import { NobleDialog } from './NobleDialog.ts';

declare global {
  interface Doors {
    NobleUpgradeDialog?: typeof NobleUpgradeDialog;
  }
}

/** Announces a new noble level. A tap opens its privileges. */
export class NobleUpgradeDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].nobleDialog.prefab.nobleUpgradeDialog;
  @bind(Label) lbl_lv!: Label;
  @bind(Node) sp_slight!: Node;
  @bind(Node) lbl_title!: Node;

  override onInit(): void {
    playGain(R.gameSound.sound.synthesis.darenin);
    this.lbl_lv.string = String(nobleControl.nobleLv);
    toast.spare(this.lbl_title);
    // A new hand has begun, and the player may have to bid.
    this.retainer.on('S2C_WHO_FIRST', this.onClickClose, this);
    tween(this.sp_slight).by(2, { angle: -180 }).repeatForever().start();
  }

  override onClickMask(): void {
    void this.goOn();
  }

  private async goOn(): Promise<void> {
    await ui.waitsOpen(NobleDialog);
    if (this.isValid) this.onClickClose();
  }
}

apc.defineVar('NobleUpgradeDialog', NobleUpgradeDialog);
