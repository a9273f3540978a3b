import { XObject } from '../../../framework/x-object.ts';
import { SingletonManager } from './singleton-manager.ts';

export enum SingletonLifeTag {
  /** Removed by the manager. */
  CYCLE = 1,
  /** Lives as long as the program. */
  FOREVER = 2,
}

const instances = new WeakMap<Function, SingletonBase>();

/** The base of singletons. The instance is created on first use. */
export class SingletonBase extends XObject {
  lifeTag = SingletonLifeTag.CYCLE;

  static getIns<T extends SingletonBase>(this: new () => T): T {
    let instance = instances.get(this) as T | undefined;
    if (!instance) {
      instances.set(this, (instance = new this()));
      instance.onCreate();
    }
    return instance;
  }

  static get ins(): SingletonBase {
    return this.getIns();
  }

  static set ins(instance: SingletonBase) {
    instances.set(this, instance);
  }

  /** Subclasses have to call this first. */
  onCreate(): void {
    SingletonManager.addSingleton(this);
  }

  onStart(): void {}

  onUpdate(_dt: number): void {}

  onDestroy(): void {}

  getSingletonName(): string {
    return this.constructor.name;
  }

  clearSelf(): void {
    SingletonManager.removeSingleton(this.getSingletonName());
  }

  /** The next `getIns` creates a new instance. */
  resetIns(): void {
    this.destroy();
    instances.delete(this.constructor);
  }
}
