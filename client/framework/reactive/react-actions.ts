import { arrayUtils } from '../shared/array-utils.ts';
import type { ReactAction } from './react-action.ts';

/** The effects that depend on one key of a reactive object. */
export class ReactActions {
  /** Bit d: the effect running at depth d is registered here. */
  existMask = 0;
  /** Bit d: the effect running at depth d has read this key in its current run. */
  retainMask = 0;
  /** Each effect with the generation in which it was added. */
  private readonly actions = new Map<ReactAction, number>();
  /** The current generation; 1 while no trigger is in progress. */
  private tick = 1;

  /**
   * Runs the effects that were registered before the call. `wave` is the number of the write: each effect runs once for it.
   */
  trigger(wave = -1): void {
    if (this.actions.size === 0) return;
    const generation = this.tick++;
    for (const [action, stamp] of this.actions) {
      if (stamp < generation) {
        if (wave !== -1 && wave <= action.triggerTick) continue;
        action.triggerTick = wave;
        action.trigger();
      } else if (generation === 1) {
        this.actions.set(action, 0);
      } else {
        break; // all that follow are newer
      }
    }
    if (generation === 1) this.tick = 1;
  }

  add(action: ReactAction): void {
    if (action.maskActive) {
      const bit = 1 << action.stackIndex;
      if (!(this.existMask & bit)) {
        this.existMask |= bit;
        this.register(action);
      }
      this.retainMask |= bit;
    } else if (!action.stopping && !this.actions.has(action)) {
      this.register(action);
    }
  }

  delete(action: ReactAction): void {
    if (action.maskActive) {
      this.retainMask &= ~(1 << action.stackIndex);
    } else {
      this.imperfectDelete(action);
      arrayUtils.remove(action.deps, this);
    }
  }

  /** Doesn't update the effect's own list of dependencies. */
  imperfectDelete(action: ReactAction): void {
    this.actions.delete(action);
  }

  has(action: ReactAction): boolean {
    return action.maskActive ? (this.retainMask & (1 << action.stackIndex)) !== 0 : this.actions.has(action);
  }

  private register(action: ReactAction): void {
    this.actions.set(action, this.tick - 1);
    action.deps.push(this);
  }
}
