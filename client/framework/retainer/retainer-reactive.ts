import type { ComputedHandler, ComputedOptions, ComputedSource } from '../reactive/handlers/react-computed.ts';
import type { ReactActionProxy } from '../reactive/react-action-proxy.ts';
import { computed, echo, watch, watchs } from '../reactive/react-index.ts';
import { RetainerEvent } from './retainer-event.ts';

/** Stops reactive effects when the owner ends. */
export class RetainerReactive extends RetainerEvent {
  private readonly actions = new Set<ReactActionProxy>();

  readonly echo: typeof echo = (effect, options) => this.addAction(echo(effect, options));
  readonly watch: typeof watch = (source, callback, options) => this.addAction(watch(source, callback, options));
  readonly watchs: typeof watchs = (sources, callback, options) => this.addAction(watchs(sources, callback, options));

  computed<T>(source: ComputedSource<T>, options?: ComputedOptions): ComputedHandler<T> {
    const made = computed(source, options);
    this.addAction(made.action);
    return made;
  }

  addAction(action: ReactActionProxy): ReactActionProxy {
    if (this.disposed) action.stop();
    else this.actions.add(action);
    return action;
  }

  /** @outside */
  removeAction(action: ReactActionProxy, stop = false): void {
    this.actions.delete(action);
    if (stop) action.stop();
  }

  /** Also stops effects that are created meanwhile. */
  stopAllActions(): void {
    for (const action of this.actions) action.stop();
    this.actions.clear();
  }

  override dispose(): void {
    this.stopAllActions();
    super.dispose();
  }
}
