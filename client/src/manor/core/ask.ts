import { err, ok, type Result } from '#client/framework/shared/task/result.ts';
import type { Family, Message, MessageFields, MessageName, RequestName } from '#client/protocol/messages.ts';
import { mainSocket } from '../../net/websocket/TovrakSocketClient.ts';

/** What the player hears, by the code of the answer. */
export type Refusals = Readonly<Record<number, string>>;

const REPLY_WITHIN = { timeout: 4000 };
export const NO_REPLY = '网络请求错误,请重试';

/** The answer, or why there is none. `silence`: what the player hears when nothing comes, `failure` for any other code. */
export async function ask<F extends Family, S extends RequestName<F>, G extends MessageName<F>>(
  family: F,
  [name, answer]: readonly [S, G],
  fields: MessageFields<F, S>,
  refusals: Refusals = {},
  { silence = NO_REPLY, failure = silence }: { silence?: string; failure?: string } = {},
): Promise<Result<Message<F, G>, string>> {
  const reply = await mainSocket.sendSync([family, name], fields, [family, answer], REPLY_WITHIN);
  if (!reply) return err(silence);
  const data = reply.data as Message<F, G> & { errCode?: number };
  const { errCode = 0 } = data;
  return errCode === 0 ? ok(data) : err(refusals[errCode] ?? failure);
}
