import { __reactive } from '../react-retain-cycle.ts';
import { ReactAnyKey, ReactiveHandlerProp, ReactiveTypeProp } from '../react-symbol.ts';
import { ReactiveTriggerType, ReactiveType } from '../react-type.ts';
import { ComputedHandler, type ComputedOptions } from './react-computed.ts';
import { ReactKeys } from './react-handler-basic.ts';

/** How the value of a reactive property is returned. */
export enum ReactLevel {
  /** As stored, without a proxy. */
  Val,
  Shallow,
  Deep,
}

export interface FieldDescriptor extends PropertyDescriptor {
  initializer?: () => unknown;
}

type Served = Record<symbol, any>;

interface Box {
  readonly owner: object;
  value: unknown;
}

/**
 * Handler of an object with reactive properties (`@val`, `@react`, `@shallow`, `@computed`). Their values are stored on the
 * object itself, under private symbols.
 */
export class ReactLegacyHandler extends ReactKeys {
  private readonly computeds = new Map<PropertyKey, ComputedHandler<any>>();

  constructor(readonly target: object) {
    super();
    hide(target, ReactiveHandlerProp, this);
    hide(target, ReactiveTypeProp, ReactiveType.Legacy);
  }

  /** The handler of an object, created on first use. */
  static of(object: object): ReactLegacyHandler {
    const handler = (object as Served)[ReactiveHandlerProp] as unknown;
    if (handler instanceof ReactLegacyHandler && handler.target === object) return handler;
    const raw = __reactive.toRawOnlyProxy(object);
    return raw === object ? new ReactLegacyHandler(object) : ReactLegacyHandler.of(raw);
  }

  /** Creates the accessor of a reactive property, for a class or a single object. */
  static getReactPropertyDescriptor(
    key: PropertyKey,
    level: ReactLevel,
    descriptor: FieldDescriptor = {},
  ): PropertyDescriptor {
    const boxKey = Symbol(typeof key === 'symbol' ? key.description : String(key));
    const { initializer, value: first } = descriptor;
    const box = (target: object): Box => {
      const object = target as Served;
      const known: Box | undefined = object[boxKey];
      if (known?.owner === object) return known;
      // Object.assign copies the private symbols too: a box that belongs to another object provides only its value.
      const value = known ? known.value : initializer ? initializer.call(object) : first;
      return (object[boxKey] = { owner: object, value });
    };
    return {
      configurable: descriptor.configurable ?? true,
      enumerable: descriptor.enumerable ?? false,
      get(this: object) {
        const handler = ReactLegacyHandler.of(this);
        const { value } = box(handler.target);
        handler.collect(key);
        if (level === ReactLevel.Val) return value;
        return level === ReactLevel.Deep ? __reactive.toReactOnlyObject(value) : __reactive.toShallowOnlyObject(value);
      },
      set(this: object, value: unknown) {
        const handler = ReactLegacyHandler.of(this);
        const stored = box(handler.target);
        const next = level === ReactLevel.Val ? value : __reactive.toRawOnlyProxy(value);
        if (Object.is(next, stored.value)) return;
        stored.value = next;
        handler.trigger(ReactiveTriggerType.Modify, key);
      },
    };
  }

  static getComputedPropertyDescriptor(
    key: PropertyKey,
    options?: ComputedOptions,
    descriptor: PropertyDescriptor = {},
  ): PropertyDescriptor {
    const computed = (object: object) => ReactLegacyHandler.of(object).useComputed(key, descriptor, options);
    return {
      configurable: descriptor.configurable ?? true,
      enumerable: descriptor.enumerable ?? false,
      get(this: object) {
        return computed(this).value;
      },
      set(this: object, value: unknown) {
        computed(this).value = value;
      },
    };
  }

  trigger(_type: ReactiveTriggerType, key: unknown): void {
    const wave = __reactive.triggerTick++;
    this.actions.get(key)?.trigger(wave);
    this.actions.get(ReactAnyKey)?.trigger(wave);
  }

  /** @outside */
  getComputedHandler(key: PropertyKey): ComputedHandler<any> | undefined {
    return this.computeds.get(key);
  }

  /** A computed property that is read afterwards is created anew. */
  stopAllComputeds(): void {
    for (const computed of this.computeds.values()) computed.stop();
    this.computeds.clear();
  }

  /** The computed value of a property, created on first use. */
  useComputed(key: PropertyKey, { get, set }: PropertyDescriptor, options?: ComputedOptions): ComputedHandler<any> {
    let computed = this.computeds.get(key);
    if (!computed) {
      const source = { get: () => get?.call(this.target), set: set?.bind(this.target) };
      this.computeds.set(key, (computed = __reactive.toComputed(source, options)));
    }
    return computed;
  }
}

function hide(object: object, key: symbol, value: unknown): void {
  Object.defineProperty(object, key, { value, writable: true, configurable: true });
}
