import { bind, Label, Node } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { canPay } from '#client/core/data/purse.ts';
import { table } from '#client/core/data/table/TableData.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { unlessRunning } from '#client/framework/shared/oneAtATime.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { askForDiamonds } from '#client/src/common/askForDiamonds.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType } from '#client/src/manor/core/reward/rewardInfo.ts';
import { ask } from '#client/src/net/ask.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import { Scene } from '#protocol/numbers.ts';
import type { PropOffer } from '../core/pages.ts';

/** A pack of props, for diamonds. */
export class PropItem extends XComponent {
  @bind(Node, 'itemicon') node_icon!: Node;
  @bind(Label) lab_name!: Label;
  @bind(Label) lbl_write!: Label;
  @bind(Label, 'price_label') lab_price!: Label;
  index = -1;
  data: PropOffer | null = null;

  override onLoad(): void {
    onTap(this.node, () => this.buy(), this);
  }

  setIndex(index: number): void {
    this.index = index;
  }

  initData(data: PropOffer): void {
    this.data = data;
    const { id, name, count, price, write } = data;
    this.lab_name.string = count > 1 ? `${name}x${count}` : name;
    this.lbl_write.string = write;
    this.lab_price.string = String(price);
    showGood(this.node_icon, { id }, this.retainer, 100);
  }

  private async buy(): Promise<void> {
    const { data } = this;
    if (!data) return;
    if (!canPay(data.price)) {
      askForDiamonds();
      return;
    }
    const buy = () => socketSend.getExchangeProp(data.taskId, 1);
    // One purchase at a time among all packs, because their rewards would be shown only after closing the shop.
    const reply = await unlessRunning(PropItem, ask, () => ask(this, buy, {}, { failure: '领取失败', late: true }));
    if (!reply) return;
    const propInfo = reply.pInfo.map(({ id, count: num }) => ({ id, num }));
    if (game.SCENE === Scene.Room) table.addStreakCards(propInfo);
    ManorRewardDialog.showUI({ propInfo, dialogData: { title: '获得道具', btnType: BtnType.COMMON } });
  }
}
