// The build's side of the house rules.

import type { Plugin, Rolldown } from 'vite';
import { chunkOf, mayUse, placeOf } from './layers.ts';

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

type Lookup = Pick<Rolldown.ChunkingContext, 'getModuleInfo'>;

/** Nothing but client/outside.ts leads to it. */
function isForOutside(id: string, context: Lookup, way: ReadonlySet<string> = new Set()): boolean {
  if (chunkOf(id) === 'outside') return true;
  const importers = context.getModuleInfo(id)?.importers ?? [];
  const further = new Set([...way, id]);
  return importers.length > 0 && importers.every((one) => way.has(one) || isForOutside(one, context, further));
}

/** What a module loads with: its bundle, unless the game doesn't need it. */
export const loadsWith = (id: string, context: Lookup): string => (isForOutside(id, context) ? 'outside' : chunkOf(id));
