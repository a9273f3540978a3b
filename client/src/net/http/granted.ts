import { toast } from '#client/framework/toast/toast-module.ts';
import { SUCCESS } from '#client/protocol/numbers.ts';
import type { WebPayload, WebReply, WebRoute } from '#client/protocol/webApi.ts';

/** What the server granted. Null without an answer, and after a refusal, whose reason the player sees. */
export function granted<R extends WebRoute>({ code, dt }: WebReply<R>): { data: WebPayload<R> } | null {
  if (code !== SUCCESS || !dt.res) return null;
  if (dt.res.code === SUCCESS) return dt.res;
  toast.show(dt.res.message);
  return null;
}
