import { bind, bindAll, Node, ScrollView } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { ListItem } from '#client/framework/list/ListItem.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { scrollTo } from '#client/src/common/visual/scrollTo.ts';
import { SwitchControl } from '#client/src/framework/utils/SwitchControl.ts';

declare global {
  interface Doors {
    PatternRulesDialog?: typeof PatternRulesDialog;
  }
}

/** The tabs of ranked games and the stamina challenge. */
const RANKED = 5;
const STAMINA = 6;

/** The rules of the game modes. Opened with the number of a tab, or without. */
export class PatternRulesDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].rulesDialog.prefab.patternRulesDialog;

  declare extra: number | null;

  @bind(Node) btn_close!: Node;
  @bind(ScrollView) btn_sv!: ScrollView;
  @bind(Node, 'btn_sv/view/content') btn_content!: Node;
  @bindAll(Node, 'btn_sv/view/content') btn_selectArea!: Node[];
  @bindAll(Node) rulesView!: Node[];
  /** The tabs are in a column. */
  _sizeType = true;
  curSelect = -1;
  lastSelect = -1;
  /** The tab to open first; -1 once it was opened. */
  firstSelect = -1;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    this.btn_selectArea.forEach((tab, index) => {
      (tab.getComponent(ListItem) ?? tab.addComponent(ListItem)).listId = index;
      const tapped = (): void => {
        this.select(index);
      };
      onTap(tab, tapped, this);
    });
    this.btn_sv.scrollToTop();
    this.firstSelect = 0;
    for (const page of this.rulesView) page.active = false;
    const hasStamina = SwitchControl.powerShow === 1;
    this.btn_selectArea[RANKED]!.active = this.btn_selectArea[STAMINA]!.active = hasStamina;
    // Called here so that the page is visible during the opening animation.
    this.init();
  }

  init(): void {
    const index = this.extra;
    this.btn_sv.scrollToTop();
    if (index === null) {
      this.select(this.firstSelect === -1 ? this.curSelect : this.firstSelect);
      this.firstSelect = -1;
      return;
    }
    const tab = this.btn_selectArea.findLast((one) => one.getComponent(ListItem)!.listId === index);
    if (index !== 0 && tab) scrollTo(this.btn_sv, tab);
    this.select(index);
  }

  private select(index: number): void {
    if (index === this.curSelect) return;
    this.lastSelect = this.curSelect;
    this.curSelect = index;
    this.light(this.lastSelect, false);
    this.light(index, true);
  }

  private light(index: number, isOn: boolean): void {
    NodeTool.setActivity(this.btn_selectArea[index]?.getChildByName('select_bg'), isOn);
    NodeTool.setActivity(this.rulesView[index], isOn);
  }
}

apc.defineVar('PatternRulesDialog', PatternRulesDialog);
