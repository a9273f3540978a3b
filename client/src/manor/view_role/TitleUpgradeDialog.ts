import { bind, instantiate, Node, type Prefab, RichText, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { centreFew } from '#client/framework/list/centreFew.ts';
import { List } from '#client/framework/list/List.ts';
import { PopupUILayer } from '#client/framework/ui/PopupQueueManager.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { explainOnTap, showGood } from '../../common/showGood.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import { loadBadge } from '../core/ability/loadBadge.ts';
import type { AbilityInfo } from '../core/ability/ManorPlayerAbilitys.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import { letFly } from '../core/reward/letFly.ts';
import { flyingAmounts } from '../core/reward/rewardInfo.ts';
import { openInTurn } from './openInTurn.ts';

type Promotion = Pick<AbilityInfo, 'subId' | 'level' | 'reward'>;

/** This many rewards or more scroll. */
const SCROLL_FROM = 6;
const PICTURE_SIZE = 150;

/** A new title earned through knowledge, with its reward. */
export class TitleUpgradeDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_role.view.titleUpgrade_dialog.TitleUpgradeDialog;

  declare extra: Promotion | null;
  @bind(Node) sp_icon!: Node;
  @bind(RichText) rt_title!: RichText;
  @bind(Node) nd_light!: Node;
  @bind(List) sv_reward!: List;
  @bind(Node) rewardContent!: Node;
  pfb_rewardItem: Prefab | null = null;

  static showUI(data: Promotion): Promise<unknown> {
    return openInTurn(TitleUpgradeDialog, PopupUILayer.titleUpGrade, data);
  }

  private get rewards(): AbilityInfo['reward'] {
    return this.extra?.reward ?? [];
  }

  override onInit(): void {
    tween(this.nd_light).by(2, { angle: -180 }).repeatForever().start();
    this.closeBetweenRows(this.sv_reward.node);
    farm.manor?.audio.playManorAudio(ManorAudioID.GetReward);
    const { subId, level } = (this.extra ?? {}) as Promotion;
    const ability = farm.player?.abilitys.get(subId);
    const row = ability?.levelDatas.get(level);
    if (!ability || !row) return;
    const [white, yellow] = ['<color=#ffffff>', '<color=#f0ff71>'];
    this.rt_title.string = `${white}恭喜您成功将${yellow}${ability.subName}职称${white}提升至${row.title}级</color>`;
    void showPicture(this.sp_icon, loadBadge(this.retainer, subId), PICTURE_SIZE);
    this.showRewards();
  }

  private showRewards(): void {
    const { rewards, rewardContent, sv_reward } = this;
    sv_reward.node.active = rewards.length >= SCROLL_FROM;
    rewardContent.active = !sv_reward.node.active;
    if (sv_reward.node.active) {
      sv_reward.numItems = rewards.length;
      centreFew(sv_reward);
      return;
    }
    rewardContent.destroyAllChildren();
    rewards.forEach((_, index) => {
      const cell = instantiate(this.pfb_rewardItem!);
      rewardContent.addChild(cell);
      this.onRewardRender(cell, index);
    });
  }

  onRewardRender(cell: Node, index: number): void {
    const good = this.rewards[index]!;
    showGood(cell, good, this.retainer);
    explainOnTap(cell, good);
  }

  override onClose(): void {
    letFly(flyingAmounts(this.rewards));
  }
}

apc.defineVar('TitleUpgradeDialog', TitleUpgradeDialog);
