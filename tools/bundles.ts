// The build's side of the house rules.

import type { Plugin } from 'vite';
import { mayUse, placeOf } from './layers.ts';

export { mayUse, placeOf };

/** Fails the build when code imports what its room may not use. Types cost nothing and are gone by then. */
export const borders = (): Plugin => ({
  name: 'borders',
  apply: 'build',
  buildEnd() {
    const crossed: string[] = [];
    for (const id of this.getModuleIds()) {
      for (const needed of this.getModuleInfo(id)?.importedIds ?? []) {
        if (!mayUse(placeOf(id), placeOf(needed))) crossed.push(`${id} must not import ${needed}`);
      }
    }
    if (crossed.length > 0) this.error(crossed.join('\n'));
  },
});
