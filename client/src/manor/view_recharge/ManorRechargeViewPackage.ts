import { bind, Label, Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { explainOnTap, showGood } from '../../common/showGood.ts';
import { fillChildren } from '../../common/visual/childRows.ts';
import { loadMoneyHeap } from '../../common/visual/moneyHeap.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import type { RechargePackage } from '../core/recharge/ManorRecharge.ts';
import { CURRENCY_NAMES, purchase } from './purchase.ts';

const PICTURE_SIZE = 140;

/** A package for yuan: a currency with extra items. */
export class ManorRechargeViewPackage extends XComponent {
  @bind(Label) lbl_name!: Label;
  @bind(Node) itemicon!: Node;
  @bind(Label) lbl_amount!: Label;
  @bind(Label) lbl_unit!: Label;
  @bind(Node) nd_rewards!: Node;
  @bind(Node) btn_buy!: Node;
  private pack: RechargePackage | undefined;

  override onLoad(): void {
    onTap(this.btn_buy, this.buy, this);
  }

  initUi(pack: RechargePackage, rank: number): void {
    this.pack = pack;
    const { name, reward, use, currencyId, rewards } = pack;
    this.lbl_name.string = name;
    this.lbl_amount.string = calcValueZh(reward);
    this.lbl_unit.string = CURRENCY_NAMES[currencyId] ?? '';
    NodeTool.setLabelForChild(this.btn_buy, `${use} 元`);
    void showPicture(this.itemicon, loadMoneyHeap(currencyId, rank, this.retainer), PICTURE_SIZE);
    fillChildren(this.nd_rewards, rewards, (cell, [id, cnt]) => {
      showGood(cell, { id, cnt }, this.retainer);
      explainOnTap(cell, { id });
    });
  }

  private buy(): void {
    if (this.pack) purchase(this.pack, this.pack.reward, () => {});
  }
}
