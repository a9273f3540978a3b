import { bind, EditBox, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { centreFew } from '#client/framework/list/centreFew.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { itemLook } from '#client/src/common/visual/itemLook.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import { letFly } from '#client/src/manor/core/reward/letFly.ts';
import { flyingAmounts } from '#client/src/manor/core/reward/rewardInfo.ts';
import { ask } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { ItemID } from '#protocol/items.ts';
import type { Mail } from '#protocol/webApi.ts';

declare global {
  interface Doors {
    PointRaceWithDrawDialog?: typeof PointRaceWithDrawDialog;
  }
}

const PICTURE = 76;
const PHONE_NUMBER = 11;
/** How far the rewards move up to make room for the phone number. */
const RAISED = 32;

export interface MailReward {
  /** Id of the mail. */
  mid: number;
  reward: Mail['reward'];
  /** Runs after the claim. */
  getCb: () => void;
}

/** Shows the rewards of a mail and claims them. Phone credit needs the player's phone number. */
export class PointRaceWithDrawDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].pointRace.pointRaceWithDrawDialog.pointRaceWithDrawDialog;

  declare extra: MailReward;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_get!: Node;
  @bind(List) nd_rewards!: List;
  @bind(Node) nd_phone!: Node;
  @bind(EditBox) edit_phone!: EditBox;

  private get isForPhone(): boolean {
    return this.extra.reward.some(({ id }) => id === ItemID.PhoneCard);
  }

  override onInit(): void {
    this.touchMask = false;
    this.nd_phone.active = this.isForPhone;
    if (this.isForPhone) this.nd_rewards.node.y += RAISED;
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_get, () => this.claim(), this);
    this.nd_rewards.numItems = this.extra.reward.length;
    centreFew(this.nd_rewards);
  }

  onRewardRender(cell: Node, at: number): void {
    const { name, amount, picture } = itemLook(this.extra.reward[at]!, this.retainer);
    NodeTool.setLabel(cell.getChildByName('lbl_name'), name + amount);
    void showPicture(cell.getChildByName('reward_icon')!, picture, PICTURE);
  }

  private async claim(): Promise<void> {
    const { mid, getCb } = this.extra;
    const { isForPhone } = this;
    const phone = isForPhone ? this.edit_phone.string.trim() : '';
    if (isForPhone && phone.length !== PHONE_NUMBER) {
      toast.show('电话号码错误');
      return;
    }
    const reply = await ask(this, () => httpSend.getMailReward(String(mid), phone), {}, { late: true });
    if (!reply) return;
    toast.show(isForPhone ? '领取成功,话费将在48小时内充值成功' : '领取成功');
    letFly(flyingAmounts(reply));
    getCb();
    if (this.isValid) this.onClickClose();
  }
}

apc.defineVar('PointRaceWithDrawDialog', PointRaceWithDrawDialog);
