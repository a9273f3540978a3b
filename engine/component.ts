import type { Fields } from './element.ts';
import { disable, enable, endLater } from './life.ts';
import type { Node } from './node.ts';
import { scheduler } from './scheduler.ts';
import type { Class } from './values.ts';
import { Changed } from './view.ts';

/** Behaviour of a node. Made by `node.addComponent` or by a prefab, never by hand. */
export abstract class Component {
  /** Set when the component is attached, after its constructor and its attributes. */
  readonly node!: Node;
  /** For classes of the engine: the fields that a copy takes over, in the order in which they are set. */
  static readonly saved: readonly string[] = [];
  /** The node's member that holds the first component of this kind. */
  static readonly slot?: 'label' | 'sprite' | 'widget' | 'layout' | 'mask' | 'blocker' | 'scroller';

  /** @internal */ _enabled = true;
  /** @internal Whether `onLoad` ran. */ _loaded = false;
  /** @internal Enabled on a node that is shown. */ _on = false;
  /** @internal How often it was enabled. */ _turn = 0;
  /** @internal Whether `start` ran. */ _started = false;
  /** @internal Whether the destroy steps ran. */ _ended = false;
  /** @internal */ _valid = true;
  /** @internal What a prefab or `addComponent` set, which a copy takes over. */ _given: Fields = {};

  onLoad?(): void;
  onEnable?(): void;
  /** Runs once, before the first `update`. */
  start?(): void;
  update?(dt: number): void;
  lateUpdate?(dt: number): void;
  onDisable?(): void;
  /** Runs only if `onLoad` ran. */
  onDestroy?(): void;
  /** Runs last, also for a component that was never shown. */
  onRelease?(): void;

  // For classes of the engine.

  /** The component has its node and its attributes. */
  onAttached?(): void;
  /** The node's size or anchor changed. */
  onBoxChanged?(): void;
  /** Frame animations, skeletons, scrolling: after timers and tweens, only while shown. */
  stepAnimation?(dt: number): void;
  /** Runs late in the frame, for layout that depends on the size of other nodes. True if it changed something. */
  settleLayout?(): boolean;

  get enabled(): boolean {
    return this._enabled;
  }

  set enabled(value: boolean) {
    if (value === this._enabled) return;
    this._enabled = value;
    if (!this.node) return;
    this.node.view?.changed(Changed.quads);
    if (value) enable(this);
    else disable(this);
  }

  get isValid(): boolean {
    return this._valid;
  }

  getComponent<T>(type: Class<T>): T | null;
  getComponent(className: string): Component | null;
  getComponent(type: Class<unknown> | string): unknown {
    return this.node.getComponent(type as string);
  }

  /** See `scheduler.schedule`. */
  schedule(cb: (dt: number) => void, interval = 0, repeat?: number, delay?: number): void {
    scheduler.schedule(cb, this, interval, repeat, delay);
  }

  scheduleOnce(cb: (dt: number) => void, delay = 0): void {
    scheduler.schedule(cb, this, 0, 0, delay);
  }

  unschedule(cb: Function): void {
    scheduler.unschedule(cb, this);
  }

  unscheduleAllCallbacks(): void {
    scheduler.unscheduleAll(this);
  }

  destroy(): void {
    if (!this._valid) return;
    this._valid = false;
    this.node._detach(this);
    disable(this);
    endLater(this);
  }
}
