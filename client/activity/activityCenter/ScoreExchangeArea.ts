import { bind, Label, type Node } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { List } from '#client/framework/list/List.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { socketSend } from '#client/src/net/websocket/ServerSend.ts';
import type { Message } from '#protocol/messages.ts';
import { showRewards } from '../shared/showRewards.ts';
import { ScoreExchItem } from './ScoreExchItem.ts';

/** An offer of the score exchange, with the item id in place of the server's type. */
export type ScoreOffer = Message<'exchange', 'S2C_SHOW_SCORE_EXCHANGE_INFO'>['rInfo'][number];
type Result = Message<'exchange', 'S2C_SCORE_EXCHANGE_INFO'>;

const ITEMS: Readonly<Record<number, number>> = { 1: 50, 2: 58, 3: 71, 4: 59, 5: 51, 6: 53, 7: 52 };

/** The score for spent diamonds, and the items that it buys. */
export class ScoreExchangeArea extends XComponent {
  @bind(Label) lab_num!: Label;
  @bind(List) scrollView!: List;
  data: { score: number; startTime: number; endTime: number; info: ScoreOffer[] } | null = null;

  override onLoad(): void {
    this.retainer.on('S2C_SCORE_EXCHANGE_INFO', this.onResult, this);
  }

  getPropIdByType(type: number): number {
    return ITEMS[type] ?? 0;
  }

  async onOpen(): Promise<void> {
    const reply = await socketSend.getScoreExchangeInfo();
    if (!reply || !this.isValid || !this.node.activeInHierarchy) return;
    const { score, startTime, endTime, rInfo } = reply;
    const info = rInfo.map((offer) => ({ ...offer, type: this.getPropIdByType(offer.type) }));
    this.data = { score, startTime, endTime, info };
    this.lab_num.string = calcValueZh(score);
    this.scrollView.numItems = info.length;
    user.scoreExchState = info.some(({ needScore }) => needScore <= score) ? 1 : 0;
    events.emit('S2C_ACTIV_REDDOT_TIP');
  }

  onItemRender(row: Node, index: number): void {
    row.getComponent(ScoreExchItem)!.initData(this.data!.score, this.data!.info[index]!);
  }

  private async onResult({ errCode, type, count }: Result): Promise<void> {
    if (errCode !== 0) {
      toast.show('兑换失败');
      return;
    }
    await this.onOpen();
    showRewards('积分兑换', [{ id: this.getPropIdByType(type), num: count }]);
  }
}
