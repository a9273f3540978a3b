import type { SingletonBase } from '../../framework/singleton/singleton-base.ts';

const systems = new Map<string, SingletonBase>();

/** Starts all systems in the order of their registration. */
export const GameSystemManager = {
  /** If two systems have the same name, the first one stays. */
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
