// The player's letters, as the web API keeps them.

import { react } from '#client/framework/reactive/react-index.ts';
import { err, ok, type Result } from '#client/framework/shared/task/result.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XObject } from '#client/framework/x-object.ts';
import type { Item, Mail, WebPayload, WebReply, WebRoute } from '#client/protocol/webApi.ts';
import { hasReward } from '../../../common/mails.ts';
import { httpSend } from '../../../net/http/HttpSend.ts';
import { SkipID, skipManager } from '../skip/SkipManager.ts';

const ACCEPTED = 200;
const TOO_LATE = '网络请求超时';
const FAILED = '网络请求错误';
const YES = '1';

/** What a call brought, or why it failed: the server says why it refuses a claim. */
function granted<R extends WebRoute>({ code, dt }: WebReply<R>): Result<WebPayload<R>, string> {
  if (code !== ACCEPTED || !dt.res) return err(FAILED);
  return dt.res.code === ACCEPTED ? ok(dt.res.data) : err(dt.res.message);
}

export class ManorMail extends XObject {
  @react mailInfo: Mail[] = [];

  async commandMail(): Promise<Result<void, string>> {
    const { code, dt } = await httpSend.getMailNew();
    if (code !== ACCEPTED) return err(TOO_LATE);
    this.mailInfo = dt.res?.data ?? [];
    return ok();
  }

  /** Loads the letters and shows them. */
  async open(): Promise<void> {
    const loaded = await this.commandMail();
    if (loaded.ok) await skipManager.skip(SkipID.ManorMailDialog);
    else toast.show(loaded.err);
  }

  async commandRead(ids: readonly (number | string)[]): Promise<Result<Mail[], string>> {
    if (!granted(await httpSend.readMail(ids.map(String))).ok) return err(TOO_LATE);
    const mail = this.mailInfo.find(({ id }) => Number(id) === Number(ids[0]));
    if (mail) mail.read = YES;
    return ok(this.mailInfo);
  }

  async commandReward(id: number): Promise<Result<Item[], string>> {
    const reward = granted(await httpSend.getMailReward(String(id)));
    const mail = this.mailInfo.find((one) => Number(one.id) === id);
    if (reward.ok && mail) mail.isreward = YES;
    return reward;
  }

  async commandAllReward(): Promise<Result<Item[], string>> {
    const reward = granted(await httpSend.getMailAllReward());
    if (!reward.ok) return reward;
    for (const mail of this.mailInfo.filter(hasReward)) mail.isreward = mail.read = YES;
    return reward;
  }

  async commandDel(ids: readonly number[]): Promise<Result<Mail[], string>> {
    if (!granted(await httpSend.deleteMail(ids.map(String))).ok) return err(TOO_LATE);
    this.mailInfo = this.mailInfo.filter(({ id }) => !ids.includes(Number(id)));
    return ok(this.mailInfo);
  }
}
