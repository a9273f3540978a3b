import { bind, Label, Node, stopTweens, tween } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';
import type { Message } from '#protocol/messages.ts';

export type Cheer = NonNullable<Message<'common', 'S2C_QUERY_ROOM_ACTIVITY_INFO'>['zhuweiInfo']>['itemList'][number];

/** One of the figures that can cheer a player on. */
export class CheerItem extends XComponent {
  @bind(Label) lbl_percent!: Label;
  @bind(Label) lbl_cost!: Label;
  @bind(Node) btn_pay!: Node;
  @bind(Node) btn_free!: Node;
  @bind(Node) nd_figure!: Node;

  cheer: Cheer | null = null;

  Init(multiple: number, cheer: Cheer): void {
    this.cheer = cheer;
    this.write(multiple, cheer.price * multiple);
    this.btn_free.active = cheer.price <= 0;
    this.btn_pay.active = cheer.price > 0;
  }

  Refresh(multiple: number): void {
    this.write(multiple, (this.cheer?.price ?? 0) * multiple);
    stopTweens(this.nd_figure);
    this.nd_figure.scale = 1;
    tween(this.nd_figure).to(0.12, { scale: 1.15 }).to(0.2, { scale: 1 }, { easing: 'backOut' }).start();
  }

  private write(multiple: number, cost: number): void {
    this.lbl_percent.string = `${100 * multiple}%`;
    this.lbl_cost.string = String(cost);
  }
}
