// The door for callers from outside to what the game itself doesn't need.

import { apc } from '#client/framework/apc.ts';

const outside = () => import('#client/outside.ts');

declare global {
  interface ApcMembers {
    outside: typeof outside;
  }
}

(apc as typeof globalThis.apc).defineVar('outside', outside);
