import { bind, Label, Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { itemLook } from '#client/src/common/visual/itemLook.ts';
import { showPicture } from '#client/src/common/visual/showPicture.ts';
import { ask } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import { GoodKind } from '#protocol/numbers.ts';
import type { WebPayload } from '#protocol/webApi.ts';
import { showRewards } from '../shared/showRewards.ts';

type Choice = WebPayload<'vizInviteFriend init'>['exchange'][number];

const PICTURE = 80;

const paint = (button: Node, isGrey: boolean): void =>
  isGrey ? Gray.setAllChilds(button) : Gray.unsetAllChilds(button);

/** A reward for invited friends. */
export class InviteFriendRewardItem extends XComponent {
  @bind(Node) sp_icon!: Node;
  @bind(Label) lbl_reward!: Label;
  @bind(Label) lbl_limit!: Label;
  @bind(Label) lbl_count!: Label;
  @bind(Node) btn_plus!: Node;
  @bind(Node) btn_minus!: Node;
  @bind(Node) btn_exchange!: Node;
  private choice: Choice | null = null;
  private left = 0;
  private count = 0;
  private refresh: () => void = () => {};

  override onLoad(): void {
    super.onLoad();
    onTap(this.btn_plus, () => this.step(1), this);
    onTap(this.btn_minus, () => this.step(-1), this);
    onTap(this.btn_exchange, () => this.exchange(), this);
  }

  init(choice: Choice, left: number, refresh: () => void): void {
    Object.assign(this, { choice, left, refresh, count: 0 });
    const { tid: id, num, dayLimit, dayRewardTimes } = choice;
    const { name, amount, picture } = itemLook({ id, num, type: GoodKind.Item }, this.retainer);
    this.lbl_reward.string = name + amount;
    this.lbl_limit.string = `今日可兑换${dayLimit - dayRewardTimes}次`;
    void showPicture(this.sp_icon, picture, PICTURE);
    this.showCount();
  }

  private step(by: 1 | -1): void {
    this.count += by;
    this.showCount();
  }

  private showCount(): void {
    const { dayLimit, dayRewardTimes } = this.choice!;
    this.count = Math.min(dayLimit, Math.max(0, this.count));
    this.lbl_count.string = String(this.count);
    paint(this.btn_plus, this.count >= dayLimit);
    paint(this.btn_minus, this.count <= 0);
    paint(this.btn_exchange, dayLimit === dayRewardTimes || this.count === 0 || this.left <= 0);
  }

  private async exchange(): Promise<void> {
    if (this.count === 0) toast.show('请选择兑换次数');
    else if (this.count > this.left) toast.show('兑换次数不足');
    else {
      const reward = await ask(this, () => httpSend.inviteReward(this.choice!.tid, this.count), {}, { late: true });
      if (!reward) return;
      showRewards('邀请好友奖励', [{ id: reward.tid, num: reward.num, type: GoodKind.Item }]);
      this.refresh();
    }
  }
}
