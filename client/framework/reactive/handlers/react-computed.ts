import { isFunction } from '../../shared/utils/type-tests.ts';
import type { ReactActionProxy } from '../react-action-proxy.ts';
import type { ReactActionOptions } from '../react-action.ts';
import { __reactive } from '../react-retain-cycle.ts';
import { ReactiveTypeProp } from '../react-symbol.ts';
import { ReactiveType } from '../react-type.ts';
import { ValHandler } from './react-val.ts';

export type ComputedGetter<T> = (previous: T | undefined) => T;
export type ComputedSource<T> = ComputedGetter<T> | { get: ComputedGetter<T>; set?: ((value: T) => void) | undefined };

export interface ComputedOptions extends ReactActionOptions {
  /** False: readers also run when the result stays the same. */
  dirty?: boolean;
}

/** A value computed from others. It is recomputed immediately whenever one of them changes, even if nothing reads it. */
export class ComputedHandler<T> extends ValHandler<T> {
  readonly action!: ReactActionProxy;
  private readonly setter: ((value: T) => void) | undefined;

  constructor(source: ComputedSource<T>, options?: ComputedOptions) {
    super(undefined as T);
    const getter = isFunction(source) ? source : source.get;
    this.setter = isFunction(source) ? undefined : source.set;
    const dirty = options?.dirty ?? true;
    const compute = () => {
      const value = getter.call(this, this._value);
      if (dirty && Object.is(value, this._value)) return;
      this._value = value;
      this.trigger();
    };
    Object.defineProperty(this, 'action', { value: __reactive.toAction(compute, options) });
    this.recompute();
  }

  override get [ReactiveTypeProp](): ReactiveType {
    return ReactiveType.Computed;
  }

  override get value(): T {
    this.collect();
    return this._value;
  }

  /** Calls the setter. The value itself changes only when it is recomputed. */
  override set value(value: T) {
    this.setter?.call(this, value);
  }

  recompute(): void {
    this.action.trigger();
  }

  /** Stops recomputing; the last result stays. */
  stop(): void {
    this.action.stop();
  }
}
