import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';

export const ODDS: readonly (readonly [prize: string, odds: string])[] = [
  ['0.3倍游戏豆', '6%'],
  ['看底牌*10', '10%'],
  ['0.7倍游戏豆', '5%'],
  ['游戏豆*30万', '10%'],
  ['2倍游戏豆', '3%'],
  ['记牌器*15', '11.5%'],
  ['游戏豆*50万', '15%'],
  ['3倍游戏豆', '2%'],
  ['游戏豆*150万', '15%'],
  ['5倍游戏豆', '1%'],
  ['游戏豆*200万', '10%'],
  ['10倍游戏豆', '0.5%'],
  ['超级加倍*5', '5%'],
  ['游戏豆*300万', '6%'],
];

export class multipleLotteryRuleDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].multipleLotteryDialog.prefab.multipleLotteryRuleDialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) nd_reward!: Node;
  @bind(Node) nd_random!: Node;
  readonly config = ODDS;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    this.config.forEach(([prize, odds], row) => {
      NodeTool.setLabel(this.nd_reward.children[row], prize);
      NodeTool.setLabel(this.nd_random.children[row], odds);
    });
  }
}
