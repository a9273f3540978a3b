import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { hasReward, isPending } from '#client/src/common/mails.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { ask, readWeb } from '#client/src/net/ask.ts';
import { httpSend } from '#client/src/net/http/HttpSend.ts';
import type { Mail } from '#protocol/webApi.ts';
import { MailItem } from './MailItem.ts';

declare global {
  interface ApcMembers {
    MailDialog: typeof MailDialog;
  }
}

/** The mails of the web service. The lobby opens `ManorMailDialog` instead. */
export class MailDialog extends UIDialog {
  static override PrefabRoute = R['activity-assets'].mail.prefab.mail_dialog;

  @bind(Node) btn_close!: Node;
  @bind(Node) btn_delete!: Node;
  @bind(Node) btn_readAll!: Node;
  @bind(Node) btn_claimAll!: Node;
  @bind(Node) nd_empty!: Node;
  @bind(List) list!: List;

  private newAllMailData: Mail[] = [];

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_delete, () => this.onClickDelete(), this);
    onTap(this.btn_readAll, () => this.onClickAllRead(), this);
    onTap(this.btn_claimAll, () => this.onClickClaimAll(), this);
    this.nd_empty.active = false;
    void this.initMail();
  }

  async initMail(): Promise<void> {
    const mails = await readWeb(this, () => httpSend.getMailNew());
    if (!mails) return;
    this.newAllMailData = mails;
    this.refresh();
  }

  private refresh(): void {
    this.newCheckReadStatus();
    this.newSortRead();
  }

  /** Updates the red point of the lobby. */
  newCheckReadStatus(): void {
    user.redPointStatus.mail = this.newAllMailData.some(isPending) ? 1 : 0;
  }

  /** Sorts unread mails first, then those with a reward to claim. */
  newSortRead(): void {
    const place = (mail: Mail): number => (Number(mail.read) === 0 ? 0 : 1 + Number(mail.isreward));
    this.newAllMailData.sort((a, b) => place(a) - place(b));
    this.nd_empty.active = this.newAllMailData.length === 0;
    this.list.numItems = this.newAllMailData.length;
  }

  onMailItemRender(row: Node, index: number): void {
    row.getComponent(MailItem)!.setMailObj(this.newAllMailData[index]!, (mail) => this.read(mail));
  }

  private read(mail: Mail): void {
    playClickAudio();
    if (Number(mail.read) === 0) {
      mail.read = '1';
      void httpSend.readMail([mail.id]);
      this.refresh();
    }
    const onClaimed = (): void => {
      mail.isreward = '1';
      if (this.isValid) this.refresh();
    };
    void ui.waitsOpen(R['activity-assets'].mail.prefab.mailContentDialog, { mail, onClaimed });
  }

  // ---- all mails at once

  async onClickDelete(): Promise<void> {
    const done = this.newAllMailData.filter((mail) => !isPending(mail));
    if (done.length === 0) {
      toast.show('当前没有已读邮件可删除');
      return;
    }
    this.newAllMailData = this.newAllMailData.filter(isPending);
    this.newSortRead();
    if (await ask(this, httpSend.deleteMail(done.map(({ id }) => id)))) toast.show('删除成功');
  }

  async onClickAllRead(): Promise<void> {
    const unread = this.newAllMailData.filter(({ read }) => Number(read) === 0);
    if (unread.length === 0) {
      toast.show('邮件已全读');
      return;
    }
    if (await ask(this, () => httpSend.readMail(unread.map(({ id }) => id)))) await this.initMail();
  }

  async onClickClaimAll(): Promise<void> {
    if (!this.newAllMailData.some(hasReward)) {
      toast.show('没有可领取的奖励');
      return;
    }
    const propInfo = await ask(this, () => httpSend.getMailAllReward(), {}, { late: true });
    if (propInfo) ManorRewardDialog.showUI({ propInfo });
    if (this.isValid) await this.initMail();
  }
}

apc.defineVar('MailDialog', MailDialog);
