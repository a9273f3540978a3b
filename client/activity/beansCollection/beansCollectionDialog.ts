import { bind, Node, stopTweens, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { sys } from '#client/core/data/SystemData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { calculateUnitID } from '#client/src/common/mod/functions/rewards.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { fillChildren } from '#client/src/common/visual/childRows.ts';
import { bannerAd } from '#client/src/framework/sdk/ad/banner/banner-entry.ts';
import { compareSDKVersion } from '#client/src/framework/sdk/base/utils/sdk-utils.ts';
import { CoinType } from '#client/src/framework/view/flycoin/CoinType.ts';
import { flyCoin2 } from '#client/src/framework/view/flycoin/FlyCoinControl2.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { RewardStatus, SUCCESS } from '#protocol/numbers.ts';

declare global {
  interface ApcMembers {
    beansCollectionDialog: typeof beansCollectionDialog;
    SceneId: typeof SceneId;
  }
}

export enum SceneId {
  MYLITTEEGAMWONE = 1001,
  MYLITTEEGAMWTWO = 1104,
}

/** Distance between the pictures of two steps. */
export const STEP = 278;

/** The scene numbers with which a host starts the game from the player's own list, by version. */
const LIST_SCENES = { since: '2.29.1', now: [1103, SceneId.MYLITTEEGAMWTWO], before: [SceneId.MYLITTEEGAMWONE, 1089] };

export const isFromOwnList = (scene: number, version: unknown): boolean =>
  (compareSDKVersion(version, LIST_SCENES.since) ? LIST_SCENES.now : LIST_SCENES.before).includes(scene);

/** Beans for players who add the game to the host's list of mini-games and start it from there. */
export class beansCollectionDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].beansCollectionDialog.prefab.beansCollectionDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_reward!: Node;
  @bind(Node) rewardlist!: Node;
  @bind(Node) hand!: Node;
  private status: number = RewardStatus.None;

  override onInit(): void {
    this.touchMask = false;
    bannerAd.ins.hideAllAd();
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_reward, () => this.claim(), this);
    this.btn_reward.active = this.rewardlist.active = false;
    this.pointTheWay();
    void this.load();
  }

  override onClose(): void {
    stopTweens(this.hand);
  }

  /** Points from the menu to the entry that adds the game. */
  private pointTheWay(): void {
    const { x } = this.hand;
    const press = { scale: 1.2 };
    const release = { scale: 1 };
    tween(this.hand)
      .repeatForever(
        tween(this.hand)
          .to(0.3, press)
          .to(0.3, release)
          .delay(0.5)
          .to(1, { x: x + STEP }, { easing: 'smooth' })
          .to(0.3, press)
          .to(0.3, release)
          .delay(0.8)
          .to(1, { x }, { easing: 'smooth' }),
      )
      .start();
  }

  private async load(): Promise<void> {
    if (isFromOwnList(user.sceneNum, sys.SDKVersion)) {
      const { code } = await httpSend.intoGamefromApplets();
      if (code !== SUCCESS) {
        toast.show('获取数据失败1');
        return;
      }
    }
    const state = await readWeb(this, () => httpSend.initBeansCollection());
    if (!state) return;
    this.rewardlist.active = this.btn_reward.active = true;
    fillChildren(this.rewardlist, state.reward, (cell, { rtp, tid, num }) =>
      showGood(cell, { id: calculateUnitID(rtp, tid), num }, this.retainer),
    );
    this.showStatus(state.status);
  }

  private showStatus(status: number): void {
    this.status = status;
    NodeTool.setLabelForChild(this.btn_reward, status === RewardStatus.Claimed ? '已领取' : '领取奖励');
    if (status === RewardStatus.Claimable) Gray.unsetAllChilds(this.btn_reward);
    else Gray.setAllChilds(this.btn_reward);
  }

  private async claim(): Promise<void> {
    if (this.status === RewardStatus.Claimed) toast.show('已经领取过奖励了！');
    if (this.status !== RewardStatus.Claimable || !(await ask(this, () => httpSend.getBeansCollectRewards()))) return;
    this.showStatus(RewardStatus.Claimed);
    flyCoin2.showFly(CoinType.Coin);
  }
}

apc.defineVar('beansCollectionDialog', beansCollectionDialog);
apc.defineVar('SceneId', SceneId);
