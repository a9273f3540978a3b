import { ReactActions } from '../react-actions.ts';
import { __reactive } from '../react-retain-cycle.ts';
import { ReactAnyKey, ReactiveHandlerProp, ReactiveTypeProp, ReactIterateKey } from '../react-symbol.ts';
import { ReactiveTriggerType, ReactiveType } from '../react-type.ts';

/** The sets of actions that depend on an object, by key. */
export class ReactKeys {
  readonly actions = new Map<unknown, ReactActions>();

  /** The running action depends on the key from now on. */
  collect(key: unknown): void {
    const action = __reactive.curAction;
    if (action) this.getActions(key).add(action);
  }

  getActions(key: unknown): ReactActions {
    let actions = this.actions.get(key);
    if (!actions) this.actions.set(key, (actions = new ReactActions()));
    return actions;
  }
}

/** What the proxies have in common. They hold raw values only and wrap them on the way out. */
export abstract class ReactBasicHandler extends ReactKeys {
  abstract readonly proxyed: object;

  constructor(
    readonly original: object,
    /** Values are handed out as stored. */
    readonly shallow: boolean,
  ) {
    super();
  }

  trigger(type: ReactiveTriggerType, key: unknown, _old?: unknown, _value?: unknown): void {
    const wave = __reactive.triggerTick++;
    this.actions.get(key)?.trigger(wave);
    if (type !== ReactiveTriggerType.Modify) this.actions.get(ReactIterateKey)?.trigger(wave);
    this.actions.get(ReactAnyKey)?.trigger(wave);
  }

  /** What goes out. */
  wrap<T>(value: T): T {
    return this.shallow ? value : __reactive.toReactOnlyObject(value);
  }

  /** What goes in. */
  unwrap<T>(value: T): T {
    return this.shallow ? value : __reactive.toRawOnlyProxy(value);
  }

  /** Answers for the two hidden keys. */
  protected mark(key: unknown): unknown {
    if (key === ReactiveHandlerProp) return this;
    if (key === ReactiveTypeProp) return this.shallow ? ReactiveType.Shallow : ReactiveType.General;
    return undefined;
  }
}
