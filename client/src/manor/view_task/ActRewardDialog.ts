import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { centreFew } from '#client/framework/list/centreFew.ts';
import { List } from '#client/framework/list/List.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { explainOnTap, type Good, showGood } from '../../common/showGood.ts';

declare global {
  interface ApcMembers {
    ActRewardDialog?: typeof ActRewardDialog;
  }
}

/** Name of the points in each period. */
const SPANS = { day: '今日活跃', week: '周活跃', all: '活跃' } as const;

interface Preview {
  propInfo: readonly Good[];
  actType: keyof typeof SPANS;
  /** Activity points that the chest needs. */
  actNum: number;
}

/** Previews a chest that can't be opened yet. */
export class ActRewardDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_task.view.actReward_dialog.ActRewardDialog;

  declare extra: Preview;
  @bind(Label) lbl_tips!: Label;
  @bind(Node) btn_close!: Node;
  @bind(List) sv_reward!: List;

  static showUI(preview: Preview): void {
    void ui.waitsOpen(ActRewardDialog, preview);
  }

  private get preview(): Preview {
    return this.extra;
  }

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    const { actType, actNum } = this.preview;
    this.lbl_tips.string = `${SPANS[actType]}累计达到${actNum}可获得奖励`;
  }
  override onOpen(): void {
    this.sv_reward.numItems = this.preview.propInfo.length;
    centreFew(this.sv_reward);
  }

  onRewardRender(cell: Node, index: number): void {
    const good = this.preview.propInfo[index]!;
    showGood(cell, good, this.retainer);
    explainOnTap(cell, good);
  }
}

apc.defineVar('ActRewardDialog', ActRewardDialog);
