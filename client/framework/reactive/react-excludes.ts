import { toClone } from '../shared/clone/clone-symbol.ts';
import { constructor } from '../shared/mixin/fake-ctor-symbol.ts';

const wellKnownSymbols = Object.getOwnPropertyNames(Symbol)
  .map((name) => (Symbol as unknown as Record<string, unknown>)[name])
  .filter((value) => typeof value === 'symbol');

/** Keys whose reads are never recorded. */
export const __reactive_excludeKeys: ReadonlySet<unknown> = new Set([
  '__proto__',
  'constructor',
  constructor,
  toClone,
  ...wellKnownSymbols,
]);
