import { bind, Label, Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { visitFarm } from '../core/friend/friendWays.ts';
import type { FriendRecord } from '../core/friend/ManorFriend.ts';
import { FarmerRow } from './FarmerRow.ts';
import { agoText, friendModel, isOwn, succeeded } from './friendRows.ts';

/** A farmer who is not a friend, with a button that visits the farm. */
abstract class StrangerItem extends FarmerRow {
  @bind(Node) btn_look!: Node;
  protected record!: FriendRecord;

  override onLoad(): void {
    onTap(this.btn_look, () => this.once(() => visitFarm(this.uid)), this);
  }

  protected get uid(): number {
    return this.record.uInfo?.uid ?? 0;
  }

  initData(record: FriendRecord): void {
    this.record = record;
    this.showFarmer(record.uInfo);
  }

  protected get hasRoom(): boolean {
    const { friendInfos, friendCntUp } = friendModel();
    return friendInfos.size < friendCntUp;
  }
}

/** A recommended player, with a button to apply. */
export class FriendsAddItem extends StrangerItem {
  @bind(Node) nd_applied!: Node;
  @bind(Node) nd_friend!: Node;
  @bind(Node) btn_send!: Node;

  override onLoad(): void {
    super.onLoad();
    onTap(this.btn_send, () => this.once(() => this.send()), this);
  }

  override initData(record: FriendRecord): void {
    super.initData(record);
    [this.btn_send, this.nd_applied, this.nd_friend].forEach(
      (part, state) => (part.active = !isOwn(record) && record.applyState === state),
    );
  }

  private async send(): Promise<void> {
    const friend = friendModel();
    if (friend.checkISFriend(this.uid)) toast.show('此玩家已经是您的好友，请勿重复操作');
    else if (!this.hasRoom) toast.show('好友数量已达到当前上限');
    else {
      const { uid } = this;
      const sent = await friend.commandSend(uid);
      if (!succeeded(sent)) return;
      if (sent.value && this.isValid && this.uid === uid) this.initData(sent.value);
      toast.show('申请成功');
    }
  }
}

/** An application, with buttons to accept or ignore it. */
export class FriendsApplyItem extends StrangerItem {
  @bind(Label) lbl_time!: Label;
  @bind(Node) btn_ignore!: Node;
  @bind(Node) btn_agree!: Node;

  override onLoad(): void {
    super.onLoad();
    onTap(this.btn_ignore, (tap) => this.once(() => this.ignore(), tap), this);
    onTap(this.btn_agree, (tap) => this.once(() => this.agree(), tap), this);
  }

  override initData(record: FriendRecord): void {
    super.initData(record);
    this.lbl_time.string = agoText(record.applyTime);
  }

  private async ignore(): Promise<void> {
    if (succeeded(await friendModel().commandIgnore(this.uid))) this.countApplications();
  }

  private async agree(): Promise<void> {
    if (!this.hasRoom) {
      toast.show('好友数量达到上限，无法添加好友');
      return;
    }
    const name = this.record.uInfo?.manorName ?? '';
    if (!succeeded(await friendModel().commandAgree(this.uid))) return;
    this.countApplications();
    toast.show(`您已与${name}建立好友关系`);
  }

  private countApplications(): void {
    const friend = friendModel();
    friend.applyRed = friend.requestInfos.size > 0 ? 1 : 0;
  }
}
