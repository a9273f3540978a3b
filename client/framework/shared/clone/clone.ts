import type { CloneOptions } from './clone-options.ts';
import { ClonePreset, clonePresets } from './clone-preset.ts';
import { cloneUtils } from './clone-utils.ts';

/** Makes a deep copy. Several references to one object become references to one copy. */
export function clone<T>(value: T, preset: ClonePreset | CloneOptions = ClonePreset.Standard): T {
  const options = [clonePresets.standard, clonePresets.exactly][preset as ClonePreset] ?? preset;
  cloneUtils.caches = new WeakMap();
  return typeof options === 'object' ? cloneUtils.clone(value, options) : (undefined as T);
}
