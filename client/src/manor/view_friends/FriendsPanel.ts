import { bind, bindAll, engine, Label, Node } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { TapGuard } from '#client/framework/shared/TapGuard.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { isSecondTap } from '#client/framework/ui/UIDialog.ts';
import { FriendGift } from '#protocol/numbers.ts';
import type { FriendRecord } from '../core/friend/ManorFriend.ts';
import { FriendCommonScript } from './FriendCommonScript.ts';
import { FriendDeleteDialog } from './FriendDeleteDialog.ts';
import { byLastLogin, byLevel } from './friendOrder.ts';
import { allRewards, enable, friendModel, isOwn, ownRecord, showRewards } from './friendRows.ts';
import { FriendSelfItem, FriendsInfoItem } from './FriendsInfoItem.ts';

const ORDERS = [byLevel, byLastLogin(isOwn)];
/** Height of the list without and with the player's row below it. */
const HEIGHT = { alone: 385, shared: 280 } as const;

/** The list of friends, including the player, sorted by level or last login. */
export class FriendsPanel extends FriendCommonScript {
  @bind(List) list!: List;
  @bind(FriendSelfItem, 'nd_self') self!: FriendSelfItem;
  @bind(Node) btn_changeSort!: Node;
  @bind(Label) lbl_curSort!: Label;
  @bind(Node) nd_sorts!: Node;
  @bindAll(Node, 'nd_sorts') sorts!: Node[];
  @bind(Node) btn_desc!: Node;
  @bind(Label) lbl_count!: Label;
  @bind(Label) lbl_gifts!: Label;
  @bind(Node) btn_allGive!: Node;
  @bind(Node) btn_allGet!: Node;
  @bind(Node) nd_no!: Node;
  private records: FriendRecord[] = [];
  private order = 0;
  private sortsSince = -Infinity;
  private readonly taps = new TapGuard();

  override onLoad(): void {
    this.list.node.on('scrolling', this.pinSelf, this);
    onTap(this.btn_changeSort, this.toggleSorts, this);
    this.sorts.forEach((sort, index) => onTap(sort, () => this.sortBy(index), this));
    onTap(this.btn_desc, () => ui.waitsOpen(FriendDeleteDialog, { title: '好友数量' }), this);
    onTap(this.btn_allGive, () => this.once(() => this.giveAll()), this);
    onTap(this.btn_allGet, () => this.once(() => this.takeAll()), this);
  }

  override renderUI(): void {
    const { friendInfos, friendCntUp, giveInfo } = friendModel();
    const [left = 0, most = 0] = giveInfo;
    this.records = [...friendInfos.values()];
    const count = this.records.filter((record) => !isOwn(record)).length;
    this.sortBy(this.order);
    enable(this.btn_allGive, left > 0 && this.records.some(({ giveState }) => giveState === FriendGift.Open));
    enable(this.btn_allGet, friendModel().getAllFriendGift());
    this.lbl_count.string = `${count}/${friendCntUp}`;
    this.lbl_gifts.string = `${left}/${most}`;
    this.nd_no.active = count === 0;
  }

  private toggleSorts(): void {
    if (isSecondTap(this.sortsSince)) return;
    this.nd_sorts.active = !this.nd_sorts.active;
    this.sortsSince = engine.time;
  }

  private sortBy(order: number): void {
    this.order = order;
    this.lbl_curSort.string = this.sorts[order]!.getComponentInChildren(Label)!.string;
    this.nd_sorts.active = false;
    if (this.records.length > 0 && !this.records.some(isOwn)) this.records.push(ownRecord());
    this.records.sort(ORDERS[order]);
    this.list.numItems = this.records.length;
    const own = this.records.findIndex(isOwn);
    this.self.initData(this.records[own], own);
    this.pinSelf();
  }

  onFriendListRender(row: Node, index: number): void {
    row.getComponent(FriendsInfoItem)!.initData(this.records[index], index);
  }

  /** Shows the player's row below the list while it is scrolled out of sight. */
  private pinSelf(): void {
    const isInList = this.list.content.children.some((row) => row.getComponent(FriendsInfoItem)?.itemId === user.uid);
    const isPinned = this.records.length > 0 && !isInList;
    if (isPinned) this.self.showPanel();
    else this.self.hidePanel();
    const height = isPinned ? HEIGHT.shared : HEIGHT.alone;
    const { node } = this.list;
    const view = this.list.content.parent!;
    if (view.height === height) return;
    node.y += (node.height - height) / 2;
    node.height = view.height = height;
    view.y = height / 2;
  }

  // ---- buttons for the whole list

  private async once(work: () => Promise<void>): Promise<void> {
    await this.taps.run(work);
  }

  private async giveAll(): Promise<void> {
    const friend = friendModel();
    const wanting = this.records.filter((record) => !isOwn(record) && record.giveState === FriendGift.Open);
    const given = await allRewards(wanting.slice(0, friend.giveInfo[0]), (uid) => friend.commandSendGift(uid));
    if (given.length === 0) return;
    toast.show('已赠送');
    showRewards(given);
  }

  private async takeAll(): Promise<void> {
    const friend = friendModel();
    const bringing = this.records.filter((record) => !isOwn(record) && record.giftState === FriendGift.Open);
    const taken = await allRewards(bringing, (uid) => friend.commandGetGift(uid));
    friend.friendRed = friend.getAllFriendGift() ? 1 : 0;
    if (taken.length > 0) showRewards(taken);
  }
}
