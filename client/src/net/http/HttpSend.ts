import { apc } from '#client/framework/apc.ts';
import { SessionCalls } from './SessionCalls.ts';

declare global {
  interface ApcMembers {
    httpSend: HttpSend;
  }
}

/** All calls of the web API, one method for each. */
export class HttpSend extends SessionCalls {}

apc.defineVar('httpSend', new HttpSend());
