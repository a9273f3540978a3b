import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { FaceDialog, type Faces } from '../../common/faces/FaceDialog.ts';

/** Chooses the player's avatar. `extra` contains the available ones. */
export class HeadReplaceDialog extends FaceDialog {
  static override PrefabRoute = R['manor-otherPre'].view_role.view.headReplace_dialog.HeadReplaceDialog;

  declare extra: Faces;

  override onInit(): void {
    if (this.extra) this.take(this.extra);
    super.onInit();
  }

  protected override async change(id: number): Promise<string | undefined> {
    const changed = await farm.player!.commandHeadReplace(id);
    if (changed.ok) return changed.value;
    toast.show(String(changed.err));
    return undefined;
  }

  protected override keep(): void {
    this.onClickClose();
  }

  protected override onChanged(): void {
    if (this.isValid) this.onClickClose();
  }
}
