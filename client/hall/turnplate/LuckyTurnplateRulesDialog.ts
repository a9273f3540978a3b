import { bind, bindAll, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';

declare global {
  interface ApcMembers {
    LuckyTurnplateRulesDialog: typeof LuckyTurnplateRulesDialog;
  }
}

export interface WheelRules {
  text: string;
  perData: { name: string; per: string }[];
}

/** The rules of a wheel, with the probability of each prize. */
export class LuckyTurnplateRulesDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].turnplateDialog.prefab.luckyTurnplateRulesDialog;

  declare extra: WheelRules;

  @bind(Node) btn_close!: Node;
  @bind(Label) lbl_rules!: Label;
  @bindAll(Node) nd_odds!: Node[];

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    const { text, perData } = this.extra;
    this.lbl_rules.string = text;
    this.nd_odds.forEach((row, at) => {
      const odds = perData[at];
      row.active = odds !== undefined;
      NodeTool.setLabel(row.getChildByName('lbl_name'), odds?.name ?? '');
      NodeTool.setLabel(row.getChildByName('lbl_per'), odds?.per ?? '');
    });
  }
}

/** Parses the rules from the remote settings: two lines of text, and lists like "name:10%name:20%". */
export function readWheelRules(settings: Readonly<Record<string, string>>): WheelRules {
  const { txt1, txt2, ...lists } = settings;
  const pieces = Object.values(lists)
    .flatMap((list) => list.split('%'))
    .map((piece) => piece.replaceAll(/\s/g, '').split(':'));
  const text = (txt1 === undefined ? '' : `${txt1}\n`) + (txt2 ?? '');
  return { text, perData: pieces.flatMap(([name, per]) => (name ? [{ name: `${name}:`, per: `${per}%` }] : [])) };
}

apc.defineVar('LuckyTurnplateRulesDialog', LuckyTurnplateRulesDialog);
