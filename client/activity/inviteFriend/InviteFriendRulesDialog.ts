import { bind, Label, Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { HANDS_OF_INVITED } from '#protocol/numbers.ts';

const RULES = [
  `1、邀请一名新玩家注册游戏并完成${HANDS_OF_INVITED}局对局，即可获得一次自选奖励。`,
  '2、自选奖励每日领取有次数限制。',
  '3、自选奖励请尽快使用，防止过期。',
  '4、本活动最终解释权归Tovrak斗地主项目所有。',
];

export class InviteFriendRulesDialog extends UIDialog {
  @bind(Node) btn_close!: Node;
  @bind(Label) lbl_rules!: Label;

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    this.lbl_rules.string = RULES.join('\n\n');
  }
}
