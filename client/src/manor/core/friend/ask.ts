import { apc } from '#client/framework/apc.ts';
import { err, ok, type Result } from '#client/framework/shared/task/result.ts';
import type { Family, Message, MessageFields, MessageName, RequestName } from '#client/protocol/messages.ts';

/** What the player hears, by the code of the answer. */
export type Refusals = Readonly<Record<number, string>>;

const REPLY_WITHIN = { timeout: 4000 };
const NO_REPLY = '网络请求错误,请重试';

/** The answer, or why there is none. */
export async function ask<F extends Family, S extends RequestName<F>, G extends MessageName<F>>(
  family: F,
  [name, answer]: readonly [S, G],
  fields: MessageFields<F, S>,
  refusals: Refusals = {},
): Promise<Result<Message<F, G>, string>> {
  const reply = await apc.mainSocket.sendSync([family, name], fields, [family, answer], REPLY_WITHIN);
  const data = reply?.data as (Message<F, G> & { errCode?: number }) | undefined;
  const code = data?.errCode ?? 0;
  return data && code === 0 ? ok(data) : err(refusals[code] ?? NO_REPLY);
}
