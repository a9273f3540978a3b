import { toast } from '#client/framework/toast/toast-module.ts';
import type { WebPayload, WebReply, WebRoute } from '#client/protocol/webApi.ts';

const GRANTED = 200;

/** What a call brought. Null after a refusal, whose text the player sees, and when nothing came at all. */
export async function answerOf<R extends WebRoute>(call: Promise<WebReply<R>>): Promise<WebPayload<R> | null> {
  const { code, dt } = await call;
  if (code !== GRANTED || !dt.res) return null;
  if (dt.res.code === GRANTED) return dt.res.data;
  toast.show(dt.res.message);
  return null;
}
