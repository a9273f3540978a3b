import { bind, Component, Label, Node } from '#engine';
import { serverNow } from '#client/core/data/serverTime.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { ageOf, hasReward, isPending } from '#client/src/common/mails.ts';
import type { Mail } from '#protocol/webApi.ts';

export class MailItem extends Component {
  @bind(Node) sp_unread!: Node;
  @bind(Node) sp_read!: Node;
  @bind(Node) sp_gift!: Node;
  @bind(Node) nd_redPoint!: Node;
  @bind(Label) lbl_title!: Label;
  @bind(Label) lbl_time!: Label;

  setMailObj(mail: Mail, open: (mail: Mail) => void): void {
    const isNew = isPending(mail);
    this.sp_unread.active = this.nd_redPoint.active = isNew;
    this.sp_read.active = !isNew;
    this.sp_gift.active = hasReward(mail);
    this.lbl_title.string = mail.title;
    this.lbl_time.string = ageOf(mail, serverNow());
    this.node.opacity = isNew ? 255 : 190;
    onTap(this.node, () => open(mail));
  }
}
