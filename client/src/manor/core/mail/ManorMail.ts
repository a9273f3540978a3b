// The player's mail, which is stored behind the web API.

import { react } from '#client/framework/reactive/react-index.ts';
import { ok, type Result } from '#client/framework/shared/task/result.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XObject } from '#client/framework/x-object.ts';
import { answerOf } from '#client/src/net/ask.ts';
import type { Item, Mail } from '#protocol/webApi.ts';
import { hasReward } from '../../../common/mails.ts';
import { httpSend } from '../../../net/http/HttpSend.ts';
import { SkipID, skipManager } from '../skip/SkipManager.ts';

const YES = '1';

export class ManorMail extends XObject {
  @react mailInfo: Mail[] = [];

  async commandMail(): Promise<Result<void, string>> {
    const mails = answerOf(await httpSend.getMailNew());
    if (!mails.ok) return mails;
    this.mailInfo = mails.value;
    return ok();
  }

  /** Loads the letters and shows them. */
  async open(): Promise<void> {
    const loaded = await this.commandMail();
    if (loaded.ok) await skipManager.skip(SkipID.ManorMailDialog);
    else toast.show(loaded.err);
  }

  async commandRead(ids: readonly (number | string)[]): Promise<Result<Mail[], string>> {
    const read = answerOf(await httpSend.readMail(ids.map(String)));
    if (!read.ok) return read;
    const mail = this.mailInfo.find(({ id }) => Number(id) === Number(ids[0]));
    if (mail) mail.read = YES;
    return ok(this.mailInfo);
  }

  async commandReward(id: number): Promise<Result<Item[], string>> {
    const reward = answerOf(await httpSend.getMailReward(String(id)));
    const mail = this.mailInfo.find((one) => Number(one.id) === id);
    if (reward.ok && mail) mail.isreward = YES;
    return reward;
  }

  async commandAllReward(): Promise<Result<Item[], string>> {
    const reward = answerOf(await httpSend.getMailAllReward());
    if (!reward.ok) return reward;
    for (const mail of this.mailInfo.filter(hasReward)) mail.isreward = mail.read = YES;
    return reward;
  }

  async commandDel(ids: readonly number[]): Promise<Result<Mail[], string>> {
    const deleted = answerOf(await httpSend.deleteMail(ids.map(String)));
    if (!deleted.ok) return deleted;
    this.mailInfo = this.mailInfo.filter(({ id }) => !ids.includes(Number(id)));
    return ok(this.mailInfo);
  }
}
