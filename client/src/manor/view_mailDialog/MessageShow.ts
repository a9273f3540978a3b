import { bind, Label, Node, ScrollView } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { centreFew } from '#client/framework/list/centreFew.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import type { Mail } from '#protocol/webApi.ts';
import { hasReward } from '../../common/mails.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { lookOf } from '../core/reward/rewardInfo.ts';
import { TipUI } from '../core/tips/propTip.ts';

const PICTURE_SIZE = 56;
/** Height of the text, with and without gifts below it. */
const HEIGHT = { short: 200, long: 392 } as const;
const TOP = 172;

/** A mail with its gifts. */
export class MessageShow extends XComponent {
  @bind(Label) lbl_title!: Label;
  @bind(Label) lbl_message!: Label;
  @bind(List) sv_reward!: List;
  @bind(Node) btn_get!: Node;
  messageInfo: Mail | undefined;

  init(mail: Mail): void {
    this.messageInfo = mail;
    this.lbl_title.string = mail.title;
    this.lbl_message.string = `亲爱的玩家:\n  ${mail.con}`;
    this.btn_get.active = hasReward(mail);
    this.sv_reward.node.active = mail.reward.length > 0;
    this.sv_reward.numItems = mail.reward.length;
    centreFew(this.sv_reward);
    this.makeRoom(mail.reward.length > 0 ? HEIGHT.short : HEIGHT.long);
  }

  private makeRoom(height: number): void {
    const scroll = this.node.getComponentInChildren(ScrollView)!;
    scroll.node.height = scroll.view.height = height;
    scroll.node.y = TOP - height / 2;
    scroll.scrollToTop();
  }

  onMessageRender(cell: Node, index: number): void {
    const good = this.messageInfo!.reward[index]!;
    const { id, amount, loadIcon } = lookOf(good, false);
    const isClaimed = !hasReward(this.messageInfo!);
    const icon = cell.getChildByName('sp_icon')!;
    void showPicture(icon, loadIcon(this.retainer), PICTURE_SIZE);
    NodeTool.setLabel(cell.getChildByName('lbl_num'), amount);
    cell.getChildByName('icon_get')!.active = isClaimed;
    if (id === undefined) return;
    const effectType = warehouseConfigTable.get(id)?.effectType;
    onTap(icon, () => TipUI.show({ target: icon, data: { id, ...(effectType && { effectType }) } }));
  }
}
