import type { SingletonBase } from '../../framework/singleton/singleton-base.ts';

const systems = new Map<string, SingletonBase>();

/** Starts the systems in the order in which they were registered. */
export const GameSystemManager = {
  /** The first of a name stays. */
  registerSystem(system: SingletonBase): void {
    const name = system.getSingletonName();
    if (!systems.has(name)) systems.set(name, system);
  },

  unregisterSystem(system: SingletonBase): void {
    systems.delete(system.getSingletonName());
  },

  systemStart(): void {
    for (const system of systems.values()) system.onStart();
  },
};
