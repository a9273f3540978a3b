import { R } from '#client/core/common/reference/R.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { FaceDialog } from '#client/src/common/faces/FaceDialog.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';

/** Changes the player's picture. */
export class PersonalChangeHeadDialog extends FaceDialog {
  static override PrefabRoute = R['activity-assets'].personalDialog.prefab.newPersonal.personalChangeHeadDialog;

  override async onAsync(): Promise<void> {
    const heads = await readWeb(this, () => httpSend.getHeadInfo());
    if (heads) this.take(heads);
  }

  protected override async change(id: number): Promise<string | undefined> {
    return (await ask(this, httpSend.changeHead(id), {}, { late: true })) ?? undefined;
  }

  protected override keep(): void {
    toast.show('您正在使用当前头像');
  }
}
