import { apc } from '#client/framework/apc.ts';
import { LobbyCalls } from './LobbyCalls.ts';

declare global {
  interface ApcMembers {
    httpSend: HttpSend;
  }
}

/** All calls of the web API, one method for each. */
export class HttpSend extends LobbyCalls {}

apc.defineVar('httpSend', new HttpSend());
