import { bind, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { ListItem } from '#client/framework/list/ListItem.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { INK } from '#client/kit/style.ts';
import type { ManorRoleTitleItemData } from '../core/title/ManorPromotionTitle.ts';
import { needsOf, promote, showTitle } from './promotion.ts';

interface Condition {
  str: string;
  curVal: number;
  maxVal: number;
  /** There are ways to raise the value. */
  skip?: boolean;
}

/** Shows the current and the next title, with the requirements of the promotion. */
export class ManorPromotionTitleUpgradeDialog extends UIDialog {
  static override PrefabRoute =
    R['manor-otherPre'].view_promotionTitle.view.ManorPromotionTitleUpgradeDialog.ManorPromotionTitleUpgradeDialog;
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_promotion!: Node;
  @bind(Node) sp_titleOld!: Node;
  @bind(Node) sp_titleNew!: Node;
  @bind(Node) lbl_no!: Node;
  @bind(List) sv_conditions!: List;
  private conditionList: readonly Condition[] = [];

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_promotion, () => this.onClickPromotion(), this);
    const titles = farm.player?.roleTitle;
    const now = titles?.getDataFromLevel(titles.curPromotionID);
    const next = titles?.getDataFromLevel(titles.curPromotionID + 1);
    this.conditionList = next
      ? needsOf(next).map(({ txt, nowPg, maxPg }) => ({ str: `${txt}达到${maxPg} `, curVal: nowPg, maxVal: maxPg }))
      : [];
    this.sv_conditions.numItems = this.conditionList.length;
    this.lbl_no.active = !now;
    this.showBoard(this.sp_titleOld, now);
    this.showBoard(this.sp_titleNew, next);
  }

  private showBoard(board: Node, row: ManorRoleTitleItemData | undefined): void {
    board.active = row !== undefined;
    if (!row) return;
    const [ground, words] = board.children as [Node, Node];
    void showTitle(this, ground, row.titleBg);
    void showTitle(this, words, row.titleIcon);
  }

  onConditionListRender(line: Node, index: number): void {
    line.getComponent(PromotionConditionItem)!.init(this.conditionList[index]!);
  }

  private async onClickPromotion(): Promise<void> {
    await promote(() => this.isValid && this.onClickClose());
  }
}

export class PromotionConditionItem extends ListItem {
  @bind(Label) lbl_condition!: Label;
  @bind(Node) nd_yes!: Node;
  @bind(Node) nd_no!: Node;
  @bind(Node) nd_skip!: Node;

  init({ str, curVal, maxVal, skip = false }: Condition): void {
    const isMet = curVal >= maxVal;
    this.lbl_condition.string = `${str} (${Math.min(curVal, maxVal)}/${maxVal})`;
    this.lbl_condition.node.color = isMet ? INK.good : INK.gain;
    this.nd_yes.active = isMet;
    this.nd_skip.active = !isMet && skip;
    this.nd_no.active = !isMet && !skip;
  }
}
