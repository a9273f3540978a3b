import { bind, instantiate, Node, type Prefab, ScrollView } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';

export interface TableRow {
  rewardName: string;
  rate: string;
}
interface Rules {
  /** Text lines and tables with their positions. The first row of a table is its head. */
  rulesInfo: { pos: number; info: string | TableRow[] }[];
}

/** The rules of a money bag: lines and tables. */
export class DailyGiveAwayRewardRulesDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].dailyGiveAway.prefab.dailyGiveAwayRewardRulesDialog;

  declare extra: Rules;

  @bind(Node) btn_close!: Node;
  @bind(ScrollView) comp_sv!: ScrollView;
  pre_writetxt: Prefab | null = null;
  pre_probabilityArea: Prefab | null = null;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    const { rulesInfo } = this.extra;
    for (const { info } of [...rulesInfo].sort((a, b) => a.pos - b.pos)) {
      this.comp_sv.content.addChild(typeof info === 'string' ? this.lineOf(info) : this.tableOf(info));
    }
  }

  private lineOf(text: string): Node {
    const line = instantiate(this.pre_writetxt!);
    NodeTool.setLabel(line, text);
    return line;
  }

  private tableOf(rows: readonly TableRow[]): Node {
    const table = instantiate(this.pre_probabilityArea!);
    rows.forEach(({ rewardName, rate }, index) => {
      if (!table.children[index]) table.addChild(instantiate(table.children[1]!));
      const row = table.children[index]!;
      NodeTool.setActivity(row.getChildByName('tablebg'), index % 2 === 0);
      NodeTool.setLabel(row.getChildByName('lbl_1'), rewardName);
      NodeTool.setLabel(row.getChildByName('lbl_2'), rate);
    });
    return table;
  }
}
