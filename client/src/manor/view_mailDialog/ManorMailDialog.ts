import { bind, Node, type TouchEvent } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { TapGuard } from '#client/framework/shared/TapGuard.ts';
import type { Result } from '#client/framework/shared/task/result.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import type { Item, Mail } from '#protocol/webApi.ts';
import { hasReward, isPending } from '../../common/mails.ts';
import BiReportMgr from '../../framework/BI_report/BiReportMgr.ts';
import BiReportName from '../../framework/BI_report/BiReportName.ts';
import { ManorAudioID } from '../core/audio/ManorAudioManager.ts';
import { ManorRewardDialog } from '../core/reward/ManorRewardDialog.ts';
import { SkipID, skipManager } from '../core/skip/SkipManager.ts';
import { MessageItem } from './MessageItem.ts';
import { MessageShow } from './MessageShow.ts';

const NONE = -1;

/** The farm's mailbox. Callers load the mail before they open it, see `ManorMail.open`. */
export class ManorMailDialog extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_mailDialog.view.ManorMailDialog;
  @bind(Node) btn_close!: Node;
  @bind(List) messageList!: List;
  @bind(Node) nd_message!: Node;
  @bind(Node) noMessageTips!: Node;
  @bind(MessageShow) mailMessage!: MessageShow;
  @bind(Node) btn_allGet!: Node;
  @bind(Node) btn_allDel!: Node;
  curId = NONE;
  private readonly taps = new TapGuard();

  private get mail() {
    return farm.manor!.mail;
  }

  override onInit(): void {
    BiReportMgr.reportEvent(BiReportName.reportName.manor_mail_exposure);
    onTap(this.btn_close, this.onClickClose, this);
    onTap(this.btn_allGet, this.claimAll, this);
    onTap(this.btn_allDel, this.deleteDone, this);
    onTap(this.mailMessage.btn_get, this.claim, this);
    this.retainer.on('S2C_EMAIL_NOTICE', () => this.renew(), this);
    this.renderUI();
  }

  override onOpen(): void {
    farm.manor?.audio.playManorAudio(ManorAudioID.InterfaceOpen);
  }

  /** New mail has arrived. */
  private async renew(): Promise<void> {
    const isThere = (await this.mail.commandMail()).ok;
    if (isThere && this.isValid) this.renderUI();
  }

  /** Order: unread first, then the newest. */
  renderUI(): void {
    const { mailInfo } = this.mail;
    mailInfo.sort((a, b) => Number(a.read) - Number(b.read) || Number(b.time) - Number(a.time));
    this.noMessageTips.active = mailInfo.length === 0;
    this.nd_message.active = mailInfo.length > 0;
    const chosen = mailInfo.find(({ id }) => Number(id) === this.curId) ?? mailInfo[0];
    if (chosen) void this.selectMessage(chosen);
    else this.refresh();
  }

  /** Updates the rows and the red point. */
  private refresh(): void {
    const { mailInfo } = this.mail;
    this.messageList.numItems = mailInfo.length;
    user.redPointStatus.mail = mailInfo.filter(isPending).length;
  }

  onMessageListRender(row: Node, index: number): void {
    const mail = this.mail.mailInfo[index]!;
    row.getComponent(MessageItem)!.setUI(mail, Number(mail.id) === this.curId);
    onTap(row, () => this.selectMessage(mail));
  }

  async selectMessage(mail: Mail): Promise<void> {
    this.curId = Number(mail.id);
    this.mailMessage.init(mail);
    this.refresh();
    if (Number(mail.read) === 1) return;
    const read = await this.mail.commandRead([mail.id]);
    if (read.ok && this.isValid) this.refresh();
  }

  // ---- claims

  private async once<T>(tap: TouchEvent, ask: () => Promise<Result<T, string>>): Promise<T | undefined> {
    const { value, err } = (await this.taps.run(ask, tap)) ?? {};
    if (err !== undefined) toast.show(err);
    return value;
  }

  private async take(tap: TouchEvent, ask: () => Promise<Result<Item[], string>>): Promise<void> {
    const propInfo = await this.once(tap, async () => {
      const gifts = await ask();
      // The mail may have expired, or another device has claimed it, so load the list again.
      if (!gifts.ok) await this.mail.commandMail();
      return gifts;
    });
    if (propInfo?.length) ManorRewardDialog.showUI({ propInfo });
    if (this.isValid) this.renderUI();
  }

  private async claim(tap: TouchEvent): Promise<void> {
    const { id } = this.mailMessage.messageInfo!;
    await this.take(tap, () => this.mail.commandReward(Number(id)));
  }

  private async claimAll(tap: TouchEvent): Promise<void> {
    if (this.mail.mailInfo.some(hasReward)) await this.take(tap, () => this.mail.commandAllReward());
    else toast.show('已无可领取奖励');
  }

  private async deleteDone(tap: TouchEvent): Promise<void> {
    const done = this.mail.mailInfo.filter((mail) => !isPending(mail)).map(({ id }) => Number(id));
    if (done.length === 0) toast.show('当前没有已读邮件可删除');
    else if ((await this.once(tap, () => this.mail.commandDel(done))) && this.isValid) this.renderUI();
  }
}

skipManager.registerForUILayer(SkipID.ManorMailDialog, ManorMailDialog);
