import { bind, Label, Node } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { timestamp2All } from '#client/framework/shared/utils/times.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { hasReward } from '#client/src/common/mails.ts';
import type { Mail } from '#protocol/webApi.ts';

const INDENT = ' '.repeat(7);
/** Height of the button area. */
const FOOT = 104;

/** Shows a mail. */
export class MailContentDialog extends UIDialog {
  @bind(Node) btn_close!: Node;
  @bind(Node) btn_get!: Node;
  @bind(Label) lbl_subject!: Label;
  @bind(Label) lbl_time!: Label;
  @bind(Label) lbl_text!: Label;
  @bind(Node) nd_sheet!: Node;
  @bind(Node) nd_letter!: Node;

  override onInit(): void {
    const { mail } = this.extra as { mail: Mail };
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_get, this.claim, this);
    this.lbl_subject.string = mail.title;
    this.lbl_time.string = timestamp2All(Number(mail.time) * 1000);
    this.lbl_text.string = INDENT + mail.con;
    if (!hasReward(mail)) this.unfold();
  }

  /** Without rewards the text fills the whole dialog. */
  private unfold(): void {
    this.btn_get.active = false;
    const text = this.nd_letter.children[0]!;
    for (const part of [this.nd_sheet, text, text.children[0]!]) part.height += FOOT;
    text.y -= FOOT / 2;
  }

  private claim(): void {
    const { mail, onClaimed } = this.extra as { mail: Mail; onClaimed: () => void };
    const getCb = (): void => {
      onClaimed();
      if (this.isValid) this.unfold();
    };
    void ui.waitsOpen(apc.PointRaceWithDrawDialog, { mid: Number(mail.id), reward: mail.reward, getCb });
  }
}
