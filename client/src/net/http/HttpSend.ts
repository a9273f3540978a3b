import { apc } from '#client/framework/apc.ts';
import { TovrakHttp } from '#client/framework/net/http/tovrak-http.ts';
import { SpareCalls } from './SpareCalls.ts';

declare global {
  interface ApcMembers {
    httpSend: HttpSend;
  }
}

/** All calls of the web API, one method for each. */
export class HttpSend extends SpareCalls {}

export let httpSend = new HttpSend();

apc.define('httpSend', { get: () => httpSend, set: (value) => (httpSend = value) });

TovrakHttp.session = { beat: () => void httpSend.SendHeart(), end: () => httpSend.stopHeartAgain() };
