import { apc } from '#client/framework/apc.ts';
import { ActivityCalls } from './ActivityCalls.ts';

declare global {
  interface ApcMembers {
    httpSend: HttpSend;
  }
}

/** All calls of the web API, one method for each. */
export class HttpSend extends ActivityCalls {}

apc.defineVar('httpSend', new HttpSend());
