// Checks the import rules of `layers.ts` in the build.

import type { Plugin, Rolldown } from 'vite';
import { chunkOf, mayUse, groupOf } from './layers.ts';

export { mayUse, groupOf };

/**
 * Fails the build if a module imports code that its layer may not use. Type imports are allowed; they are already removed.
 */
export const borders = (): Plugin => ({
  name: 'borders',
  apply: 'build',
  buildEnd() {
    const crossed: string[] = [];
    for (const id of this.getModuleIds()) {
      for (const needed of this.getModuleInfo(id)?.importedIds ?? []) {
        if (!mayUse(groupOf(id), groupOf(needed))) crossed.push(`${id} must not import ${needed}`);
      }
    }
    if (crossed.length > 0) this.error(crossed.join('\n'));
  },
});

type Lookup = Pick<Rolldown.ChunkingContext, 'getModuleInfo'>;

/** True if only client/outside.ts leads to this module. */
function isForOutside(id: string, context: Lookup, way: ReadonlySet<string> = new Set()): boolean {
  if (chunkOf(id) === 'outside') return true;
  const importers = context.getModuleInfo(id)?.importers ?? [];
  const further = new Set([...way, id]);
  return importers.length > 0 && importers.every((one) => way.has(one) || isForOutside(one, context, further));
}

/** The chunk of a module: its bundle, or `outside` if the game itself doesn't need it. */
export const loadsWith = (id: string, context: Lookup): string => (isForOutside(id, context) ? 'outside' : chunkOf(id));
