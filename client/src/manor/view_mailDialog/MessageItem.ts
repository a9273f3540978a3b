import { bind, Label, Node, Sprite, type SpriteFrame } from '#engine';
import { farm } from '#client/core/data/farm.ts';
import { XComponent } from '#client/framework/x-component.ts';
import type { Mail } from '#protocol/webApi.ts';
import { ageOf, hasReward } from '../../common/mails.ts';

/** A row of the mailbox. */
export class MessageItem extends XComponent {
  @bind(Label) lbl_title!: Label;
  @bind(Label) lbl_time!: Label;
  @bind(Node) icon_mail!: Node;
  /** Backgrounds of a normal and of the selected row. */
  sf_selectBg: SpriteFrame[] = [];
  /** Icons: unread, unread with gifts, read, read with unclaimed gifts. */
  sf_iconSingleStateAry: SpriteFrame[] = [];

  setUI(mail: Mail, isChosen: boolean): void {
    this.lbl_title.string = mail.title;
    this.lbl_time.string = ageOf(mail, farm.manor!.serverTimestamp);
    const isRead = Number(mail.read) === 1;
    const picture = hasReward(mail) ? (isRead ? 3 : 1) : isRead ? 2 : 0;
    this.icon_mail.getComponent(Sprite)!.spriteFrame = this.sf_iconSingleStateAry[picture]!;
    this.node.getComponent(Sprite)!.spriteFrame = this.sf_selectBg[isChosen ? 1 : 0]!;
  }
}
