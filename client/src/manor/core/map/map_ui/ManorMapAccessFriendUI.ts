import { bind, Label, Node } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { showFace } from '../../../../common/visual/showPicture.ts';
import { FriendDeleteDialog } from '../../../view_friends/FriendDeleteDialog.ts';
import { goHome, openFriends } from '../../friend/friendWays.ts';

const FACE_SIZE = 66;
const LIKE = 0;

/** The bars around a visited farm: its owner, and the button that leads home. */
export class ManorMapAccessFriendUI extends XComponent {
  @bind(Node) topArea!: Node;
  @bind(Node) bottomArea!: Node;
  @bind(Label) lbl_manorName!: Label;
  @bind(Label) lbl_level!: Label;
  @bind(Node) sp_head!: Node;
  @bind(Node) btn_addFriend!: Node;
  @bind(Node) btn_delFriend!: Node;
  @bind(Node) btn_clickZan!: Node;
  @bind(Node) nd_allZan!: Node;
  @bind(Label) lbl_like!: Label;
  @bind(Node) btn_friend!: Node;
  @bind(Node) btn_backManor!: Node;
  private isAsking = false;

  private get owner() {
    return farm.manor?.accessPlayer;
  }
  private get friend() {
    return farm.player!.friend;
  }

  override onLoad(): void {
    onTap(this.btn_addFriend, () => this.once(() => this.apply()), this);
    onTap(this.btn_delFriend, this.askToDelete, this);
    onTap(this.btn_clickZan, () => this.once(() => this.like()), this);
    onTap(this.btn_friend, () => this.once(openFriends), this);
    onTap(this.btn_backManor, () => this.once(goHome), this);
    this.echo(() => this.showOwner());
    this.echo(() => this.showFriendship());
  }

  showUI(): void {
    if (this.owner) this.node.active = true;
  }
  hideUI(): void {
    this.node.active = false;
  }

  private showOwner(): void {
    const { owner } = this;
    if (!owner) return;
    this.lbl_manorName.string = owner.manorName;
    this.lbl_level.string = `${owner.lv}级`;
    void showFace(this.sp_head, this.retainer, owner.avatar, FACE_SIZE);
    this.showLikes();
  }

  private showFriendship(): void {
    const isFriend = this.friend.checkISFriend(this.owner?.uid ?? 0);
    this.btn_addFriend.active = !isFriend;
    this.btn_delFriend.active = isFriend;
  }

  private showLikes(): void {
    const { likeState = 0, likeNum = 0 } = this.owner ?? {};
    this.btn_clickZan.active = likeState === 0;
    this.nd_allZan.active = likeState !== 0;
    this.lbl_like.string = String(likeNum);
  }

  private async once(work: () => Promise<void>): Promise<void> {
    if (this.isAsking) return;
    this.isAsking = true;
    await work();
    this.isAsking = false;
  }

  private async apply(): Promise<void> {
    const { uid = 0 } = this.owner ?? {};
    const { friendInfos, friendCntUp } = this.friend;
    if (this.friend.checkISFriend(uid)) toast.show('此玩家已经是您的好友，请勿重复操作');
    else if (friendInfos.size >= friendCntUp) toast.show('好友数量已达到当前上限');
    else {
      const sent = await this.friend.commandSend(uid);
      toast.show(sent.ok ? '申请成功' : sent.err);
    }
  }

  private askToDelete(): void {
    const { uid, manorName: username } = this.owner ?? {};
    void ui.waitsOpen(FriendDeleteDialog, { uid, title: '删除好友', username });
  }

  private async like(): Promise<void> {
    const liked = await this.friend.commandLikeFriend(this.owner?.uid ?? 0, LIKE);
    if (!liked.ok) toast.show(liked.err);
    else if (this.isValid) this.showLikes();
  }
}
