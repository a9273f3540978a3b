import { bind, bindAll, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { ask, claim } from '#client/src/net/ask.ts';

declare global {
  interface Doors {
    ChangeSexDialog?: typeof ChangeSexDialog;
  }
}

const MALE = 0;
const FEMALE = 1;

/** Changes the player's gender. */
export class ChangeSexDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].changeSex.prefab.changeSexDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_cancel!: Node;
  @bind(Node) btn_sure!: Node;
  /** Male, female. */
  @bindAll(Node) nd_sexes!: Node[];

  private get sex(): number {
    return farm.player?.gender === FEMALE ? FEMALE : MALE;
  }

  override onInit(): void {
    for (const button of [this.btn_close, this.btn_cancel]) onTap(button, this.onClickClose, this);
    onTap(this.btn_sure, () => this.change(), this);
    this.nd_sexes.forEach((card, at) => (card.getChildByName('nd_chosen')!.active = at !== this.sex));
  }

  private async change(): Promise<void> {
    const sex = this.sex === MALE ? FEMALE : MALE;
    const words = { failure: '您的性别变更卡不足' };
    const change = () => claim('common', ['C2S_CHANGE_SEX', 'S2C_CHANGE_SEX'], { sex }, {}, words);
    if (!(await ask(this, change, {}, { late: true }))) return;
    // In the profile, 1 is male. The voice at the table changes, too, even if the player had chosen one on this device.
    user.usex = sex === MALE ? 1 : 0;
    storage.set('sexStorage', '');
    toast.show('更换成功');
    if (this.isValid) this.onClickClose();
  }
}

apc.defineVar('ChangeSexDialog', ChangeSexDialog);
