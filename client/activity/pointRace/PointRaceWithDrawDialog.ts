import { bind, bindAll, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import type { Mail } from '#client/protocol/webApi.ts';
import { itemLook } from '#client/src/common/visual/itemLook.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import { CoinType } from '#client/src/framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '#client/src/framework/view/flycoin/FlyCoinControl2.ts';
import { ask } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';

declare global {
  interface Doors {
    PointRaceWithDrawDialog?: typeof PointRaceWithDrawDialog;
  }
}

const FLYING: Readonly<Record<number, CoinType>> = { 1: CoinType.Coin, 2: CoinType.FuQuan };
const PICTURE = 76;

export interface MailReward {
  /** Of the mail. */
  mid: number;
  reward: Mail['reward'];
  /** After the claim. */
  getCb: () => void;
}

/** Shows what a mail brings, and claims it. */
export class PointRaceWithDrawDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].pointRace.pointRaceWithDrawDialog.pointRaceWithDrawDialog;

  declare extra: MailReward;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_get!: Node;
  @bindAll(Node) nd_rewards!: Node[];

  override onInit(): void {
    this.touchMask = false;
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_get, () => this.claim(), this);
    const { reward } = this.extra;
    this.nd_rewards.forEach((cell, at) => {
      const entry = reward[at];
      cell.active = entry !== undefined;
      if (!entry) return;
      const { name, amount, picture } = itemLook(entry, this.retainer);
      NodeTool.setLabel(cell.getChildByName('lbl_name'), name + amount);
      void showPicture(cell.getChildByName('reward_icon')!, picture, PICTURE);
    });
  }

  private async claim(): Promise<void> {
    const { mid, getCb } = this.extra;
    const reply = await ask(this, () => httpSend.getMailReward(String(mid), ''), {}, { late: true });
    if (!reply) return;
    toast.show('领取成功');
    for (const { id } of reply) if (FLYING[id] !== undefined) flyCoin2.showFly(FLYING[id]);
    getCb();
    if (this.isValid) this.onClickClose();
  }
}

apc.defineVar('PointRaceWithDrawDialog', PointRaceWithDrawDialog);
