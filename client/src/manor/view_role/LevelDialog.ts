import { bind, Label, Node, ProgressBar } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { centreFew } from '#client/framework/list/centreFew.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { manorLevelConfigTable } from '../../generated/ManorLevelConfigTable/ManorLevelConfigTable.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { showUnlock, type Unlock, unlocksOf } from './unlocks.ts';

/** Vertical middle of the panel, for a single text. */
const MIDDLE = -64;
/** Experience of a level without a table row. */
const LAST_LEVEL_EXPERIENCE = 100_000;

/** The farm's level, the experience for the next one, and what that unlocks. */
export class LevelDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_role.view.level_dialog.LevelDialog;
  @bind(Node) btn_close!: Node;
  @bind(ProgressBar) pg_level!: ProgressBar;
  @bind(Label) lbl_exp!: Label;
  @bind(Label) lbl_curLv!: Label;
  @bind(Label) lbl_unlock!: Label;
  @bind(Node) nd_tips!: Node;
  /** Shown if the next level unlocks nothing. */
  @bind(Node) nd_none!: Node;
  @bind(List) sv_lock!: List;
  private unlocks: readonly Unlock[] = [];

  override onInit(): void {
    farm.manor?.audio.playManorAudio(ManorAudioID.InterfaceOpen);
    const close = (): void => {
      this.onClickClose();
    };
    onTap(this.btn_close, close, this);
    NodeTool.onTouchEndWithAudio(this.pg_level.node, () => (this.nd_tips.active = !this.nd_tips.active), this);
  }

  override onOpen(): void {
    const { lv = 1, exp = 0 } = farm.player ?? {};
    const need = manorLevelConfigTable.get(lv)?.needExp ?? LAST_LEVEL_EXPERIENCE;
    const have = exp - manorLevelConfigTable.getToltalExp(lv - 1);
    this.pg_level.progress = Math.min(1, have / need);
    this.lbl_exp.string = `${have}/${need}`;
    this.lbl_curLv.string = String(lv);
    const next = lv < manorLevelConfigTable.getMaxLevel() ? manorLevelConfigTable.get(lv + 1) : undefined;
    this.lbl_unlock.string = next ? `${lv + 1}级解锁` : '已达最高等级';
    if (!next) this.lbl_unlock.node.y = MIDDLE;
    this.unlocks = unlocksOf(next?.unlockBuilding, next?.unlockitem);
    this.nd_none.active = next !== undefined && this.unlocks.length === 0;
    this.sv_lock.numItems = this.unlocks.length;
    centreFew(this.sv_lock);
  }

  onLockRender(cell: Node, index: number): void {
    showUnlock(cell, this.unlocks[index]!, this.retainer, 'levelLockItem');
  }
}

skipManager.registerForUILayer(SkipID.LevelDialog, LevelDialog);
