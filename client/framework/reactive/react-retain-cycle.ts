// Actions and handlers need the system, which needs them: they find it here when they are called.

import type { ReactiveSystem } from './react-system.ts';

export let __reactive: ReactiveSystem;

export function __reactive_init(system: ReactiveSystem): void {
  __reactive = system;
}
