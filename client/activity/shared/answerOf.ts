import type { WebPayload, WebReply, WebRoute } from '#client/protocol/webApi.ts';
import { granted } from '#client/src/net/http/granted.ts';

/** What a call brought. Null after a refusal, whose text the player sees, and when nothing came at all. */
export const answerOf = async <R extends WebRoute>(call: Promise<WebReply<R>>): Promise<WebPayload<R> | null> =>
  granted(await call)?.data ?? null;
