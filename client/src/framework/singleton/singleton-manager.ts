import { scheduler } from '#engine';
import { logger } from '#engine/log.ts';
import type { SingletonBase } from './singleton-base.ts';

const log = logger('ui');

const cycle = new Map<string, SingletonBase>();
const forever = new Map<string, SingletonBase>();
/** By life cycle. */
const maps: Record<number, Map<string, SingletonBase>> = { 1: cycle, 2: forever };

const update = (dt: number): void => SingletonManager.updateCallSingleton(dt);

/** All singletons by name, in the order of their creation. */
export const SingletonManager = {
  /** Starts updating the singletons in each frame. */
  start(): void {
    scheduler.schedule(update, SingletonManager, 0);
  },

  end(): void {
    scheduler.unscheduleAll(SingletonManager);
  },

  addSingleton(singleton: SingletonBase): void {
    maps[singleton.lifeTag]?.set(singleton.getSingletonName(), singleton);
  },

  /** Removes singletons. A list is emptied. */
  removeSingleton(names: string | string[]): void {
    for (const name of Array.isArray(names) ? names.splice(0) : [names]) {
      const singleton = cycle.get(name);
      if (singleton) remove(name, singleton);
      else log.error('can not find singleton,', name);
    }
  },

  /** @outside */
  removeAllSingleton(): void {
    for (const [name, singleton] of cycle) remove(name, singleton);
  },

  updateCallSingleton(dt: number): void {
    for (const singleton of cycle.values()) singleton.onUpdate(dt);
  },
};

function remove(name: string, singleton: SingletonBase): void {
  cycle.delete(name);
  singleton.onDestroy();
  singleton.resetIns();
}
