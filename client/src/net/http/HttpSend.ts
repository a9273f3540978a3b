import { apc } from '#client/framework/apc.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { activityCalls } from './ActivityCalls.ts';
import { lobbyCalls } from './LobbyCalls.ts';
import { orderCalls } from './OrderCalls.ts';
import { sessionCalls } from './SessionCalls.ts';
import { shopCalls } from './ShopCalls.ts';
import { spareCalls } from './SpareCalls.ts';

/** All calls of the web API. */
export let httpSend = {
  ...sessionCalls,
  ...activityCalls,
  ...lobbyCalls,
  ...orderCalls,
  ...shopCalls,
  ...spareCalls,
};
type HttpSend = typeof httpSend;

declare global {
  interface ApcMembers {
    httpSend: HttpSend;
  }
}

apc.define('httpSend', { get: () => httpSend, set: (value) => (httpSend = value) });

TovrakHttp.session = { beat: () => void httpSend.SendHeart(), end: () => httpSend.stopHeartAgain() };
