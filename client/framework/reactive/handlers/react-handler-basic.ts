import { ReactActions } from '../react-actions.ts';
import { __reactive } from '../react-retain-cycle.ts';
import { ReactAnyKey, ReactiveHandlerProp, ReactiveTypeProp, ReactIterateKey } from '../react-symbol.ts';
import { ReactiveTriggerType, ReactiveType } from '../react-type.ts';

/** The effects that depend on an object, by key. */
export class ReactKeys {
  readonly actions = new Map<unknown, ReactActions>();

  /** Makes the running effect depend on the key. */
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

/** Base class of the proxy handlers. The object itself stores only raw values; they are wrapped when read. */
export abstract class ReactBasicHandler extends ReactKeys {
  abstract readonly proxyed: object;

  constructor(
    readonly original: object,
    /** Shallow: values are returned as stored. */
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

  /** Converts a value that is read. */
  wrap<T>(value: T): T {
    return this.shallow ? value : __reactive.toReactOnlyObject(value);
  }

  /** Converts a value that is written. */
  unwrap<T>(value: T): T {
    return this.shallow ? value : __reactive.toRawOnlyProxy(value);
  }

  /** Answers the two hidden keys for the handler and the type. */
  protected mark(key: unknown): unknown {
    if (key === ReactiveHandlerProp) return this;
    if (key === ReactiveTypeProp) return this.shallow ? ReactiveType.Shallow : ReactiveType.General;
    return undefined;
  }
}
