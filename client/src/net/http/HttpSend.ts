import { apc } from '#client/framework/apc.ts';
import { ShopCalls } from './ShopCalls.ts';

declare global {
  interface ApcMembers {
    httpSend: HttpSend;
  }
}

/** All calls of the web API, one method for each. */
export class HttpSend extends ShopCalls {}

apc.defineVar('httpSend', new HttpSend());
