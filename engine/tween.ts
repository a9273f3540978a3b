// Tweens: change fields of an object over time, one step after the other.

import { isNew, startMark, TOLERANCE } from './clock.ts';
import { curveOf } from './easing.ts';
import type { Easing } from './easing.ts';
import { report } from './errors.ts';
import type { Color, Vec2 } from './values.ts';

export interface TweenOptions {
  easing?: Easing | ((t: number) => number);
  onUpdate?: (target: any, ratio: number) => void;
}

/** One run of a tween. `on` is false once it was stopped or restarted, so that running steps end. */
interface Run {
  on: boolean;
}

/** Returned by a step that isn't finished. A finished one returns the unused time. */
const GOES_ON = -1;

interface Step {
  /** Reads the start values. */
  begin(target: any): void;
  advance(dt: number, run: Run): number;
  copy(): Step;
}

/** A step with a duration. `show` gets its progress from 0 to 1. */
abstract class Span implements Step {
  protected target: any;
  private elapsed = 0;

  constructor(
    protected readonly seconds: number,
    protected readonly options: TweenOptions = {},
    private readonly curve = curveOf(options.easing),
  ) {}

  begin(target: any): void {
    this.target = target;
    this.elapsed = 0;
  }

  advance(dt: number, run: Run): number {
    this.elapsed += dt;
    const ended = this.elapsed >= this.seconds - TOLERANCE;
    const ratio = ended ? 1 : this.elapsed / this.seconds;
    this.show(ended ? 1 : this.curve(ratio), ended);
    this.options.onUpdate?.(this.target, ratio);
    return ended && run.on ? Math.max(0, this.elapsed - this.seconds) : GOES_ON;
  }

  protected abstract show(ratio: number, ended: boolean): void;
  abstract copy(): Step;
}

class Delay extends Span {
  protected show(): void {}
  copy(): Step {
    return new Delay(this.seconds);
  }
}

class Move extends Span {
  private readonly keys: string[];
  private readonly from: number[] = [];
  private readonly to: number[] = [];

  constructor(
    seconds: number,
    private readonly props: Readonly<Record<string, number>>,
    private readonly relative: boolean,
    options?: TweenOptions,
  ) {
    super(seconds, options);
    this.keys = Object.keys(props);
  }

  override begin(target: any): void {
    super.begin(target);
    this.keys.forEach((key, i) => {
      this.from[i] = target[key];
      this.to[i] = this.relative ? target[key] + this.props[key] : this.props[key]!;
    });
  }

  protected show(ratio: number, ended: boolean): void {
    const { keys, from, to, target } = this;
    for (let i = 0; i < keys.length; i++) {
      const key = keys[i]!;
      if (ended) target[key] = to[i];
      else if (key === 'color') target[key] = blend(from[i]!, to[i]!, ratio);
      else target[key] = from[i]! + (to[i]! - from[i]!) * ratio;
    }
  }

  copy(): Step {
    return new Move(this.seconds, this.props, this.relative, this.options);
  }
}

function blend(from: Color, to: Color, ratio: number): Color {
  let color = 0;
  for (const shift of [16, 8, 0]) {
    const start = (from >> shift) & 255;
    const channel = Math.round(start + (((to >> shift) & 255) - start) * ratio);
    color |= Math.min(255, Math.max(0, channel)) << shift;
  }
  return color;
}

class Curve extends Span {
  private start: Vec2 = { x: 0, y: 0 };

  constructor(
    seconds: number,
    private readonly points: readonly [Vec2, Vec2, Vec2],
    options?: TweenOptions,
  ) {
    super(seconds, options);
  }

  override begin(target: any): void {
    super.begin(target);
    this.start = { x: target.x, y: target.y };
  }

  protected show(t: number): void {
    const u = 1 - t;
    const [c1, c2, end] = this.points;
    for (const axis of ['x', 'y'] as const) {
      this.target[axis] =
        u ** 3 * this.start[axis] + 3 * u * u * t * c1[axis] + 3 * u * t * t * c2[axis] + t ** 3 * end[axis];
    }
  }

  copy(): Step {
    return new Curve(this.seconds, this.points, this.options);
  }
}

class Blink extends Span {
  private opacity = 255;

  constructor(
    seconds: number,
    private readonly times: number,
  ) {
    super(seconds);
  }

  override begin(target: any): void {
    super.begin(target);
    this.opacity = target.opacity || 255;
  }

  /** Each blink is invisible first, then visible. */
  protected show(ratio: number, ended: boolean): void {
    this.target.opacity = ended || (ratio * this.times) % 1 >= 0.5 ? this.opacity : 0;
  }

  copy(): Step {
    return new Blink(this.seconds, this.times);
  }
}

class Call implements Step {
  private target: any;
  constructor(private readonly cb: (target: any) => void) {}

  begin(target: any): void {
    this.target = target;
  }

  advance(dt: number, run: Run): number {
    try {
      this.cb(this.target);
    } catch (error) {
      report(error, 'callback of a tween');
    }
    return run.on ? dt : GOES_ON;
  }

  copy(): Step {
    return new Call(this.cb);
  }
}

class Sequence implements Step {
  private target: any;
  private index = 0;
  constructor(readonly steps: Step[] = []) {}

  begin(target: any): void {
    this.target = target;
    this.index = 0;
    this.steps[0]?.begin(target);
  }

  advance(dt: number, run: Run): number {
    let left = dt;
    while (this.index < this.steps.length) {
      left = this.steps[this.index]!.advance(left, run);
      if (left === GOES_ON) return GOES_ON;
      this.steps[++this.index]?.begin(this.target);
    }
    return left;
  }

  copy(): Sequence {
    return new Sequence(this.steps.map((step) => step.copy()));
  }
}

class Parallel implements Step {
  private left: number[] = [];
  constructor(private readonly parts: readonly Step[]) {}

  begin(target: any): void {
    this.left = this.parts.map(() => GOES_ON);
    for (const part of this.parts) part.begin(target);
  }

  advance(dt: number, run: Run): number {
    let least = dt;
    let goesOn = false;
    for (let i = 0; i < this.parts.length; i++) {
      // A part that ended in an earlier frame leaves the whole frame unused.
      const left = this.left[i] === GOES_ON ? this.parts[i]!.advance(dt, run) : dt;
      if (!run.on) return GOES_ON;
      this.left[i] = left;
      if (left === GOES_ON) goesOn = true;
      else least = Math.min(least, left);
    }
    return goesOn ? GOES_ON : least;
  }

  copy(): Step {
    return new Parallel(this.parts.map((part) => part.copy()));
  }
}

class Repeat implements Step {
  private target: any;
  private done = 0;
  constructor(
    private readonly times: number,
    private readonly part: Step,
  ) {}

  begin(target: any): void {
    this.target = target;
    this.done = 0;
    if (this.times > 0) this.part.begin(target);
  }

  advance(dt: number, run: Run): number {
    let left = dt;
    while (this.done < this.times) {
      const before = left;
      left = this.part.advance(left, run);
      if (left === GOES_ON) return GOES_ON;
      this.done++;
      if (this.done < this.times) this.part.begin(this.target);
      // Without this, a part that takes no time would repeat endlessly within one frame.
      if (left === before && this.times === Infinity) return GOES_ON;
    }
    return left;
  }

  copy(): Step {
    return new Repeat(this.times, this.part.copy());
  }
}

/** Runs a part on its own target. */
class On implements Step {
  constructor(
    private readonly target: object,
    private readonly part: Step,
  ) {}

  begin(): void {
    this.part.begin(this.target);
  }

  advance(dt: number, run: Run): number {
    return this.part.advance(dt, run);
  }

  copy(): Step {
    return new On(this.target, this.part.copy());
  }
}

const active: Tween[] = [];

/** The fields that can be tweened. */
type Numbers<T> = { [K in keyof T as T[K] extends number ? K : never]?: number };

/** A sequence of steps. `start` runs it from the beginning; it may run again. */
export class Tween<T = any> {
  /** @internal */ run: Run | null = null;
  /** @internal */ mark = 0;
  /** @internal Whether it is in `active`. */ listed = false;
  private steps = new Sequence();
  private label = 0;

  constructor(/** @internal */ readonly target?: T) {}

  to(s: number, props: Numbers<T>, options?: TweenOptions): this {
    return this.add(new Move(s, props as Record<string, number>, false, options));
  }

  by(s: number, props: Numbers<T>, options?: TweenOptions): this {
    return this.add(new Move(s, props as Record<string, number>, true, options));
  }

  bezierTo(s: number, c1: Vec2, c2: Vec2, end: Vec2, options?: TweenOptions): this {
    return this.add(new Curve(s, [c1, c2, end], options));
  }

  /** Ends visible. */
  blink(s: number, times: number): this {
    return this.add(new Blink(s, times));
  }

  delay(s: number): this {
    return this.add(new Delay(s));
  }

  set(props: Partial<T>): this {
    return this.call((target) => Object.assign(target as object, props));
  }

  call(cb: (target: T) => void): this {
    return this.add(new Call(cb));
  }

  chain(next: Tween): this {
    return this.add(this.partOf(next));
  }

  /** Lasts as long as the longest part. */
  parallel(...tweens: Tween[]): this {
    return this.add(new Parallel(tweens.map((part) => this.partOf(part))));
  }

  /** Repeats a part, or without one all steps so far. `times` counts the first run. */
  repeat(times: number, part?: Tween): this {
    if (part) return this.add(new Repeat(times, this.partOf(part)));
    this.steps = new Sequence([new Repeat(times, this.steps)]);
    return this;
  }

  repeatForever(part?: Tween): this {
    return this.repeat(Infinity, part);
  }

  tag(tag: number): this {
    this.label = tag;
    return this;
  }

  clone<U>(target: U): Tween<U> {
    const copy = new Tween(target);
    copy.steps = this.steps.copy();
    copy.label = this.label;
    return copy;
  }

  start(): this {
    this.stop();
    this.run = { on: true };
    this.mark = startMark();
    this.steps.begin(this.target);
    if (!this.listed) active.push(this);
    this.listed = true;
    return this;
  }

  stop(): this {
    if (this.run) this.run.on = false;
    this.run = null;
    return this;
  }

  get running(): boolean {
    return this.run !== null;
  }

  /** @internal */
  hasTag(tag: number): boolean {
    return this.label === tag;
  }

  /** @internal */
  advance(dt: number): void {
    const run = this.run!;
    try {
      if (this.steps.advance(dt, run) !== GOES_ON && run.on) this.stop();
    } catch (error) {
      if (run.on) this.stop();
      report(error, 'tween');
    }
  }

  private add(step: Step): this {
    this.steps.steps.push(step);
    return this;
  }

  private partOf(part: Tween): Step {
    const steps = part.steps.copy();
    return part.target && part.target !== this.target ? new On(part.target, steps) : steps;
  }
}

export function tween<T>(target?: T): Tween<T> {
  return new Tween(target);
}

export function stopTweens(target: object): void {
  for (const one of active) if (one.target === target) one.stop();
}

/** Stops the tweens with this tag, whatever their target. */
export function stopTweensByTag(tag: number): void {
  for (const one of active) if (one.hasTag(tag)) one.stop();
}

export function stepTweens(dt: number): void {
  const count = active.length;
  if (count === 0) return;
  for (let i = 0; i < count; i++) {
    const one = active[i]!;
    if (!one.run || isNew(one.mark)) continue;
    if ((one.target as { isValid?: boolean } | undefined)?.isValid === false) one.stop();
    else one.advance(dt);
  }
  let kept = 0;
  for (const one of active) {
    if (one.run) active[kept++] = one;
    else one.listed = false;
  }
  active.length = kept;
}

/** For tests. */
export const tweenCount = (): number => active.filter((one) => one.running).length;
export function dropTweens(): void {
  for (const one of active) one.stop();
  stepTweens(0);
}
