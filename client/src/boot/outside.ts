// Functions that only hosts use, loaded on demand.

import { apc } from '#client/framework/apc.ts';

const outside = () => import('#client/outside.ts');

declare global {
  interface ApcMembers {
    outside: typeof outside;
  }
}

(apc as typeof globalThis.apc).defineVar('outside', outside);
