// Avoids a circular import: effects and handlers get the reactive system from here at run time.

import type { ReactiveSystem } from './react-system.ts';

export let __reactive: ReactiveSystem;

export function __reactive_init(system: ReactiveSystem): void {
  __reactive = system;
}
