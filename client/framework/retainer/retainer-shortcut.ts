import type { ComputedHandler, ComputedOptions, ComputedSource } from '../reactive/handlers/react-computed.ts';
import type { echo, watch, watchs } from '../reactive/react-index.ts';
import { mixer } from '../shared/mixin/mixin.ts';
import { Retainer } from './retainer.ts';

/** Gives an object a retainer, and methods for effects that end with the object. */
export class RetainerShortcut {
  declare protected _retainer?: Retainer;
  declare readonly isValid?: boolean;

  /** Created on first use. */
  get retainer(): Retainer {
    // Not enumerable, so that Object.assign doesn't copy it.
    if (!this._retainer) {
      Object.defineProperty(this, '_retainer', { value: new Retainer() });
      // The object has already ended, so nothing would dispose the retainer later.
      if (this.isValid === false) this._retainer!.dispose();
    }
    return this._retainer!;
  }

  get echo(): typeof echo {
    return this.retainer.echo;
  }

  get watch(): typeof watch {
    return this.retainer.watch;
  }

  get watchs(): typeof watchs {
    return this.retainer.watchs;
  }

  computed<T>(source: ComputedSource<T>, options?: ComputedOptions): ComputedHandler<T> {
    return this.retainer.computed(source, options);
  }
}

export const injectRetainerShortcut = (type: abstract new (...args: any[]) => any): void =>
  mixer.mixClass(type, RetainerShortcut, false);
