import { bind, bindAll, Label, Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { FriendGift } from '#protocol/numbers.ts';
import { visitFarm } from '../core/friend/friendWays.ts';
import type { FriendRecord } from '../core/friend/ManorFriend.ts';
import { FarmerRow } from './FarmerRow.ts';
import { FriendDeleteDialog } from './FriendDeleteDialog.ts';
import { agoText, enable, friendModel, isOwn, showRewards, succeeded } from './friendRows.ts';

/** Rank, avatar, level and name of a friend, or of the player below the list. */
export class FriendSelfItem extends FarmerRow {
  @bindAll(Node, 'nd_rank/medals') medals!: Node[];
  @bind(Label, 'nd_rank/lbl_rank') lbl_rank!: Label;
  record: FriendRecord | undefined;
  private index = 0;

  get itemId(): number {
    return this.record?.uInfo?.uid ?? -1;
  }

  initData(record: FriendRecord | undefined, index: number): void {
    const { uInfo } = record ?? {};
    if (!record || !uInfo) return;
    this.record = record;
    this.index = index;
    this.showFarmer(uInfo, uInfo.borderId);
    this.showRank();
  }

  private showRank(): void {
    this.medals.forEach((medal, place) => (medal.active = place === this.index));
    this.lbl_rank.node.active = this.index >= this.medals.length;
    this.lbl_rank.string = String(this.index + 1);
  }

  showPanel(): void {
    this.node.active = true;
  }
  hidePanel(): void {
    this.node.active = false;
  }
}

/** A row in the list of friends, which also contains the player. */
export class FriendsInfoItem extends FriendSelfItem {
  @bind(Node) nd_own!: Node;
  @bind(Node) lbl_online!: Node;
  @bind(Label) lbl_offline!: Label;
  @bind(Node) nd_buttons!: Node;
  @bind(Node) btn_look!: Node;
  @bind(Node) btn_get!: Node;
  @bind(Node) btn_give!: Node;
  @bind(Node) btn_delete!: Node;
  @bind(Node, 'btn_get/nd_redPoint') nd_gift!: Node;

  override onLoad(): void {
    onTap(this.btn_look, () => this.once(() => visitFarm(this.itemId)), this);
    onTap(this.btn_get, () => this.once(() => this.take()), this);
    onTap(this.btn_give, () => this.once(() => this.give()), this);
    onTap(this.btn_delete, this.askToDelete, this);
  }

  override initData(record: FriendRecord | undefined, index: number): void {
    super.initData(record, index);
    if (!record?.uInfo) return;
    const { giftState, giveState } = record;
    const left = Number(record.uInfo.offTime);
    this.nd_own.active = isOwn(record);
    this.nd_buttons.active = !isOwn(record);
    this.nd_gift.active = giftState === FriendGift.Open;
    enable(this.btn_get, giftState === FriendGift.Open);
    enable(this.btn_give, giveState === FriendGift.Open && (friendModel().giveInfo[0] ?? 0) > 0);
    this.lbl_online.active = left === 0;
    this.lbl_offline.node.active = left > 0;
    this.lbl_offline.string = `最后登陆：${agoText(left)}`;
  }

  private async give(): Promise<void> {
    const { giveInfo } = friendModel();
    const state = this.record?.giveState;
    if (state === undefined || state === FriendGift.None) return;
    if (state === FriendGift.Done) toast.show('同个玩家1天只可赠送1次礼物');
    else if ((giveInfo[0] ?? 0) <= 0) toast.show(`1天最多可赠送${giveInfo[1] ?? 0}次礼物`);
    else {
      const given = await friendModel().commandSendGift(this.itemId);
      if (!succeeded(given)) return;
      toast.show('已赠送');
      showRewards(given.value);
    }
  }

  private async take(): Promise<void> {
    const friend = friendModel();
    const state = this.record?.giftState;
    if (state === undefined || state === FriendGift.None) return;
    if (state === FriendGift.Done) {
      toast.show('已收取好友礼物，请勿重复操作');
      return;
    }
    const taken = await friend.commandGetGift(this.itemId);
    if (!succeeded(taken)) return;
    showRewards(taken.value);
    friend.friendRed = friend.getAllFriendGift() ? 1 : 0;
  }

  private askToDelete(): void {
    const { manorName: username = '' } = this.record?.uInfo ?? {};
    void ui.waitsOpen(FriendDeleteDialog, { uid: this.itemId, title: '删除好友', username });
  }
}
