import { bind, instantiate, Label, Node, type Prefab, tween } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { centreFew } from '#client/framework/list/centreFew.ts';
import { List } from '#client/framework/list/List.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { popQueueIns, PopupUILayer } from '#client/framework/ui/PopupQueueManager.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import type { Message } from '#protocol/messages.ts';
import { Scene } from '#protocol/numbers.ts';
import { explainOnTap, showGood } from '../../common/showGood.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import { letFly } from '../core/reward/letFly.ts';
import { flyingAmounts } from '../core/reward/rewardInfo.ts';
import { showUnlock, type Unlock, unlocksOf } from './unlocks.ts';

declare global {
  interface Doors {
    ManorUpgradeDialog?: typeof ManorUpgradeDialog;
  }
}

type NewLevel = Message<'manage_hall_cmd', 'S2C_MANOR_UPLV'>;

/** This many entries or more scroll. */
const SCROLL_FROM = 6;

/** A new level of the farm, with unlocked content and rewards. */
export class ManorUpgradeDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_role.view.manorUpgrade_dialog.ManorUpgradeDialog;

  declare extra: NewLevel;
  private static opening: NewLevel | null = null;

  @bind(Node) nd_light!: Node;
  /** The background of the unlocked content. */
  @bind(Node) sp_dress!: Node;
  @bind(Label) lbl_level!: Label;
  @bind(Label) lbl_lev!: Label;
  @bind(Node) unlockContent!: Node;
  @bind(List) sv_unlock!: List;
  @bind(Node) sp_reward_bg!: Node;
  @bind(Node) rewardContent!: Node;
  @bind(List) sv_list!: List;
  @bind(Node) nd_tips!: Node;
  pfb_unLockItem: Prefab | null = null;
  pfb_rewardItem: Prefab | null = null;
  private unlocks: readonly Unlock[] = [];

  /**
   * Opens on the farm, after other dialogs. Ignores repeated calls for the same level, because each icon that flies in makes
   * one.
   */
  static open(data: NewLevel): void {
    const { player } = farm;
    if (!player || data === this.opening) return;
    if (!this.opening && game.SCENE === Scene.Farm && ui.getDialogs().length === 0) {
      void this.openNow(data);
      return;
    }
    popQueueIns.append(ManorUpgradeDialog, PopupUILayer.upgradeDialog, data, Scene.Farm);
    if (player.levelData === data) player.levelData = null;
  }

  private static async openNow(data: NewLevel): Promise<void> {
    this.opening = data;
    const dialog = await ui.waitsOpen(ManorUpgradeDialog, data);
    this.opening = null;
    if (dialog && farm.player?.levelData === data) farm.player.levelData = null;
  }

  private get data(): NewLevel {
    return this.extra;
  }

  override onInit(): void {
    tween(this.nd_light).by(2, { angle: -180 }).repeatForever().start();
    for (const { node } of [this.sv_unlock, this.sv_list]) this.closeBetweenRows(node);
  }

  override onOpen(): void {
    farm.manor?.audio.playManorAudio(ManorAudioID.GetReward);
    const { level, unlockBuind, unlockSeed, rInfo } = this.data;
    this.lbl_level.string = String(level);
    this.lbl_lev.string = `恭喜您成功将庄园升至${level}级`;
    this.unlocks = unlocksOf(unlockBuind, unlockSeed);
    const { unlockContent, sv_unlock, rewardContent, sv_list } = this;
    this.fillRow(this.unlocks.length, unlockContent, sv_unlock, this.pfb_unLockItem, this.onUnlockRender);
    this.sp_reward_bg.active = rInfo.length > 0;
    if (rInfo.length > 0) this.fillRow(rInfo.length, rewardContent, sv_list, this.pfb_rewardItem, this.onRewardRender);
    else this.nd_tips.y += this.sp_reward_bg.height / 2;
    // Some levels unlock nothing.
    if (this.unlocks.length === 0 && rInfo.length > 0) this.sp_reward_bg.y = this.sp_dress.y;
  }

  override onClose(): void {
    letFly(flyingAmounts(this.data.rInfo));
  }

  private fillRow(
    count: number,
    row: Node,
    list: List,
    prefab: Prefab | null,
    render: (cell: Node, index: number) => void,
  ): void {
    list.node.active = count >= SCROLL_FROM;
    row.active = !list.node.active;
    if (list.node.active) {
      list.numItems = count;
      centreFew(list);
      return;
    }
    row.destroyAllChildren();
    for (let at = 0; at < count; at++) {
      const cell = instantiate(prefab!);
      row.addChild(cell);
      render.call(this, cell, at);
    }
  }

  onUnlockRender(cell: Node, index: number): void {
    const unlock = this.unlocks[index]!;
    NodeTool.setActivity(cell.getChildByName('nd_new'), this.noteNew(unlock));
    showUnlock(cell, unlock, this.retainer, 'upgradeUnlock');
  }

  onRewardRender(cell: Node, index: number): void {
    const good = this.data.rInfo[index]!;
    showGood(cell, good, this.retainer);
    explainOnTap(cell, good);
  }

  private readonly fresh = new Set<Unlock>();

  /** True if the player sees this content for the first time on this device. */
  private noteNew(unlock: Unlock): boolean {
    if (this.fresh.has(unlock)) return true;
    const { id, isBuilding } = unlock;
    const tags = storage.get('manorUnlockTag');
    let own = tags.find(({ uid }) => uid === user.uid);
    if (!own) tags.push((own = { uid: user.uid!, bId: [], itemId: [] }));
    const seen = isBuilding ? own.bId : own.itemId;
    if (seen.includes(id)) return false;
    seen.push(id);
    storage.set('manorUnlockTag', tags);
    this.fresh.add(unlock);
    return true;
  }
}

apc.defineVar('ManorUpgradeDialog', ManorUpgradeDialog);
