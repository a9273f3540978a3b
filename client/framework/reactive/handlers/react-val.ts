import { ReactActions } from '../react-actions.ts';
import { __reactive } from '../react-retain-cycle.ts';
import { ReactiveHandlerProp, ReactiveTypeProp } from '../react-symbol.ts';
import { ReactiveType } from '../react-type.ts';

/** A reactive value in a box. Assigning another value reruns the effects that read it. */
export class ValHandler<T> {
  readonly actions = new ReactActions();
  _value: T;

  constructor(value: T) {
    this._value = value;
  }

  get [ReactiveHandlerProp](): this {
    return this;
  }

  get [ReactiveTypeProp](): ReactiveType {
    return ReactiveType.Val;
  }

  get value(): T {
    this.collect();
    return this._value;
  }

  set value(value: T) {
    if (Object.is(value, this._value)) return;
    this._value = value;
    this.trigger();
  }

  trigger(): void {
    this.actions.trigger();
  }

  collect(): void {
    if (__reactive.curAction) this.actions.add(__reactive.curAction);
  }
}
