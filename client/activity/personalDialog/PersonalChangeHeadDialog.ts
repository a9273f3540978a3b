import { R } from '#client/core/common/reference/R.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { FaceDialog } from '#client/src/common/faces/FaceDialog.ts';
import { granted } from '#client/src/net/http/granted.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';

/** The player's picture. */
export class PersonalChangeHeadDialog extends FaceDialog {
  static override PrefabRoute = R['activity-assets'].personalDialog.prefab.newPersonal.personalChangeHeadDialog;

  override async onAsync(): Promise<void> {
    const { code, dt } = await httpSend.getHeadInfo();
    if (code === 200 && dt.res?.code === 200) this.take(dt.res.data);
    else toast.show('获取数据失败，请重试');
  }

  protected override async change(id: number): Promise<string | undefined> {
    return granted(await httpSend.changeHead(id))?.data;
  }

  protected override keep(): void {
    toast.show('您正在使用当前头像');
  }
}
