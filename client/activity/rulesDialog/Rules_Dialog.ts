import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';

declare global {
  interface Doors {
    RulesDialog?: typeof Rules_Dialog;
  }
}

export interface RulesOptions {
  /** The activity's key in `activityRules`. */
  actType: string;
  /** Replaces the dialog's own text. */
  text?: string;
  data?: {
    bgSize?: { width: number; height: number };
    titleY?: number;
    closeBtnPos?: { x: number; y: number };
  };
}

const SIZE = { width: 890, height: 560 };
const TITLE_Y = 255;
const CLOSE = { x: 434, y: 256 };
const TEXT_Y = -10;
/** Sum of the margins at the left and right of the text. */
const MARGINS = 150;
/** Index of the title's picture. */
const TITLES: Readonly<Record<string, number>> = { game: 1, match: 2, safeboxAutoIn: 3 };

/** The rules of an activity or function. */
export class Rules_Dialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].rulesDialog.prefab.rulesDialog;

  declare extra: Partial<RulesOptions> | null;

  @bind(Node) close_btn!: Node;
  @bind(Node, 'dialog_out_bg') bg!: Node;
  @bind(Node) title!: Node;
  @bind(Node) nd_rules!: Node;
  readonly titleStrArr = ['活动规则', '玩法介绍', '比赛协议', '功能说明'];

  override onInit(): void {
    onTap(this.close_btn, this.onClickClose, this);
    this.init();
  }

  init(): void {
    const { actType = '', text, data = {} } = (this.extra ?? {}) as Partial<RulesOptions>;
    const { bgSize = SIZE, titleY = TITLE_Y, closeBtnPos = CLOSE } = data;
    this.bg.setSize(bgSize.width, bgSize.height);
    this.title.y = titleY;
    this.close_btn.setPosition(closeBtnPos.x, closeBtnPos.y);
    NodeTool.setLabelForChild(this.title, this.titleStrArr[TITLES[actType] ?? 0]!);
    for (const rules of this.nd_rules.children) rules.active = rules.name === actType;
    const content = this.nd_rules.getChildByName(actType)?.children[0]?.find('view/content');
    if (!content) return;
    if (text) NodeTool.setLabel(content.children[0], text);
    this.place(content, bgSize.width - MARGINS);
  }

  /** Centres short texts on the sheet. */
  private place(content: Node, width: number): void {
    const text = content.children[0]!;
    text.width = width;
    text.label!.updateSize();
    content.layout!.updateLayout();
    const view = content.parent!;
    view.parent!.y = TEXT_Y - Math.max(0, view.height - content.height) / 2;
  }
}

apc.defineVar('RulesDialog', Rules_Dialog);
