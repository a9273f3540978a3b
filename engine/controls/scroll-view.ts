import { isNew, startMark } from '../clock.ts';
import { Component } from '../component.ts';
import type { Node } from '../node.ts';
import { takeFinger } from '../touch.ts';
import type { Scroller, Touch, TouchEvent } from '../touch.ts';
import type { Vec2 } from '../values.ts';
import { pullOf, ScrollAxis, yielding } from './scroll-axis.ts';

/** How far a finger has to move until the view scrolls and the button below it loses the touch. */
const THRESHOLD = 7;
/** Units per second. Below this speed a touch is a tap and not a stop, and a released finger gives no swing. */
const SLOW = 60;
/** Duration of one step of the mouse wheel, in seconds. */
const WHEEL_TIME = 0.12;

interface Hold {
  touch: Touch;
  /** Positions of finger and content when the touch began, in the view's coordinates. */
  at: Vec2;
  from: Vec2;
}

interface Plan {
  from: Vec2;
  to: Vec2;
  seconds: number;
  elapsed: number;
  mark: number;
}

/**
 * Scrolls its content, the node "view/content" or "content", within the box of the content's parent. Offsets are counted
 * from the top left, to the right and down. Times are in seconds; without one the content jumps. The node emits
 * "scroll-began", "scrolling" and "scroll-ended"; "scroll-to-top", "-bottom", "-left" and "-right" at an end; "bounce-top"
 * and so on when the content goes beyond it.
 */
export class ScrollView extends Component implements Scroller {
  static override readonly slot = 'scroller';
  static override readonly saved: readonly string[] = ['horizontal', 'vertical', 'content'];

  horizontal = false;
  vertical = true;
  content!: Node;

  private state: 'rest' | 'held' | 'free' | 'planned' = 'rest';
  private hold: Hold | null = null;
  private plan: Plan | null = null;
  private readonly x = new ScrollAxis();
  private readonly y = new ScrollAxis();
  /** The sizes of view and content for which the content was placed. */
  private room: Vec2 = { x: 0, y: 0 };
  private length: Vec2 = { x: 0, y: 0 };

  override onAttached(): void {
    this.content ??= (this.node.find('view/content') ?? this.node.getChildByName('content'))!;
    if (this.content) this.place(0, 0);
    this.node.on('mouse-wheel', this.turned, this);
  }

  // ---- positions

  /** The node within which the content is visible. */
  get view(): Node {
    return this.content.parent ?? this.node;
  }

  getOffset(): Vec2 {
    this.settleLayout();
    return { x: this.offsetX(), y: this.offsetY() };
  }

  getMaxOffset(): Vec2 {
    const { content, view } = this;
    return {
      x: Math.max(0, content.width * content.scaleX - view.width),
      y: Math.max(0, content.height * content.scaleY - view.height),
    };
  }

  private offsetX(): number {
    const { content, view } = this;
    return content.anchorX * content.width * content.scaleX - content.x - view.anchorX * view.width;
  }

  private offsetY(): number {
    const { content, view } = this;
    return (1 - content.anchorY) * content.height * content.scaleY + content.y - (1 - view.anchorY) * view.height;
  }

  private place(x: number, y: number): void {
    const { content, view } = this;
    content.x += this.offsetX() - x;
    content.y += y - this.offsetY();
    this.x.offset = x;
    this.y.offset = y;
    this.room.x = view.width;
    this.room.y = view.height;
    this.length.x = content.width * content.scaleX;
    this.length.y = content.height * content.scaleY;
  }

  private clamp({ x, y }: Vec2): Vec2 {
    const max = this.getMaxOffset();
    return { x: Math.min(max.x, Math.max(0, x)), y: Math.min(max.y, Math.max(0, y)) };
  }

  /** Keeps the offset when the content or the view changes its size, without an event. */
  override settleLayout(): boolean {
    const { content, view, room, length } = this;
    if (!content) return false;
    const same =
      room.x === view.width &&
      room.y === view.height &&
      length.x === content.width * content.scaleX &&
      length.y === content.height * content.scaleY;
    if (!same) {
      const kept = { x: this.x.offset, y: this.y.offset };
      const { x, y } = this.state === 'rest' ? this.clamp(kept) : kept;
      this.place(x, y);
    } else if (this.state === 'rest') {
      this.x.offset = this.offsetX();
      this.y.offset = this.offsetY();
    }
    return !same;
  }

  /** Moves the content and emits the events. */
  private moveTo(x: number, y: number): void {
    const [fromX, fromY] = [this.x.offset, this.y.offset];
    if (x === fromX && y === fromY) return;
    this.place(x, y);
    this.node.emit('scrolling', this);
    const max = this.getMaxOffset();
    this.tellEnd('left', -fromX, -x);
    this.tellEnd('right', fromX - max.x, x - max.x);
    this.tellEnd('top', -fromY, -y);
    this.tellEnd('bottom', fromY - max.y, y - max.y);
  }

  /** `from` and `to`: how far the content was and is beyond the end. */
  private tellEnd(side: string, from: number, to: number): void {
    if (from < -0.01 && to >= -0.01) this.node.emit(`scroll-to-${side}`, this);
    if (from <= 0.01 && to > 0.01) this.node.emit(`bounce-${side}`, this);
  }

  // ---- scrolling by code

  scrollToOffset(offset: Vec2, s = 0): void {
    this.settleLayout();
    const to = this.clamp(offset);
    if (s > 0) {
      this.begin('planned');
      this.plan = { from: this.getOffset(), to, seconds: s, elapsed: 0, mark: startMark() };
      return;
    }
    const moving = this.state === 'free' || this.state === 'planned';
    if (moving) this.state = 'rest';
    this.moveTo(to.x, to.y);
    if (this.hold) this.grip(this.hold.touch);
    if (moving) this.node.emit('scroll-ended', this);
  }

  /** 0 is the left end, 1 the right one. */
  scrollToPercentHorizontal(p: number, s?: number): void {
    this.scrollToOffset({ x: this.getMaxOffset().x * p, y: this.offsetY() }, s);
  }

  /** 1 is the top, 0 the bottom. */
  scrollToPercentVertical(p: number, s?: number): void {
    this.scrollToOffset({ x: this.offsetX(), y: this.getMaxOffset().y * (1 - p) }, s);
  }

  scrollToTop(s?: number): void {
    this.scrollToPercentVertical(1, s);
  }

  scrollToBottom(s?: number): void {
    this.scrollToPercentVertical(0, s);
  }

  stopScroll(): void {
    if (this.state === 'rest') return;
    const { x, y } = this.clamp(this.getOffset());
    this.moveTo(x, y);
    this.end();
  }

  private begin(state: 'held' | 'planned'): void {
    const fresh = this.state === 'rest';
    this.state = state;
    if (fresh) this.node.emit('scroll-began', this);
  }

  private end(): void {
    this.state = 'rest';
    this.node.emit('scroll-ended', this);
  }

  /** The mouse wheel. A horizontal view passes vertical turns on to the vertical list around it, if there is one. */
  protected turned(turn: { scrollX: number; scrollY: number }): void {
    const { scrollX, scrollY } = turn;
    const isAcross = Math.abs(scrollX) > Math.abs(scrollY);
    const list = this.vertical || isAcross ? null : this.listAround();
    if (list) {
      list.turned(turn);
      return;
    }
    const from = this.state === 'planned' ? this.plan!.to : this.getOffset();
    const to = this.vertical
      ? { x: from.x, y: from.y - scrollY }
      : { x: from.x - (isAcross ? scrollX : scrollY), y: from.y };
    this.scrollToOffset(to, WHEEL_TIME);
  }

  private listAround(): ScrollView | null {
    for (let node = this.node.parent; node; node = node.parent) if (node.scroller?.vertical) return node.scroller;
    return null;
  }

  // ---- fingers

  touchStart(event: TouchEvent): void {
    if (this.hold || !this.content) return;
    this.grip(event.touch);
    const fast = this.state === 'free' && Math.hypot(this.x.speed, this.y.speed) > SLOW;
    if (fast && takeFinger(event, this)) this.grab();
  }

  touchMove(event: TouchEvent): void {
    const { hold } = this;
    if (hold?.touch.id !== event.touch.id) return;
    if (this.state !== 'held') {
      if (!this.wants(event) || !takeFinger(event, this)) return;
      if (this.state !== 'rest') this.grip(event.touch);
      this.grab();
    }
    const at = this.view.toLocal(event.getLocation());
    const max = this.getMaxOffset();
    const { width, height } = this.view;
    this.moveTo(
      this.horizontal ? yielding(hold.from.x - at.x + hold.at.x, max.x, width) : this.x.offset,
      this.vertical ? yielding(hold.from.y + at.y - hold.at.y, max.y, height) : this.y.offset,
    );
  }

  touchEnd(event: TouchEvent): void {
    if (this.hold?.touch.id !== event.touch.id) return;
    this.hold = null;
    if (this.state === 'held') this.release();
  }

  touchCancel(event: TouchEvent): void {
    this.touchEnd(event);
  }

  /** Remembers where finger and content are, so that the content follows the finger. */
  private grip(touch: Touch): void {
    const { view } = this;
    const max = this.getMaxOffset();
    const from = { x: pullOf(this.offsetX(), max.x, view.width), y: pullOf(this.offsetY(), max.y, view.height) };
    this.hold = { touch, at: view.toLocal(touch.getLocation()), from };
  }

  private grab(): void {
    this.x.hold();
    this.y.hold();
    this.begin('held');
  }

  private wants(event: TouchEvent): boolean {
    const start = event.getStartLocation();
    const now = event.getLocation();
    const [dx, dy] = [now.x - start.x, now.y - start.y];
    if (Math.hypot(dx, dy) < THRESHOLD) return false;
    const sideways = Math.abs(dx) > Math.abs(dy);
    if (!(sideways ? this.horizontal : this.vertical)) return false;
    const way = sideways ? -dx : dy;
    return this.canMove(sideways, way) || !this.outerCanMove(sideways, way);
  }

  /** Whether the content can still scroll in this direction. */
  private canMove(sideways: boolean, way: number): boolean {
    if (!this.enabled || !this.content || !(sideways ? this.horizontal : this.vertical)) return false;
    const axis = sideways ? 'x' : 'y';
    const offset = this.getOffset()[axis];
    return way < 0 ? offset > 0.5 : offset < this.getMaxOffset()[axis] - 0.5;
  }

  /** Whether a scroll view around this one can scroll. It takes over at this view's end. */
  private outerCanMove(sideways: boolean, way: number): boolean {
    for (let node = this.node.parent; node; node = node.parent) {
      if (node.scroller?.canMove(sideways, way)) return true;
    }
    return false;
  }

  private release(): void {
    if (Math.abs(this.x.speed) < SLOW) this.x.speed = 0;
    if (Math.abs(this.y.speed) < SLOW) this.y.speed = 0;
    const stop = this.stopAfter({ x: this.x.speed, y: this.y.speed });
    if (stop) this.scrollToOffset(stop, 0.3);
    else this.state = 'free';
    if (this.state === 'free' && !this.moveFreely(0)) this.end();
  }

  /** The offset at which a released view has to stop; null if anywhere. */
  protected stopAfter(_speed: Vec2): Vec2 | null {
    return null;
  }

  // ---- movement

  override stepAnimation(dt: number): void {
    if (this.state === 'held') {
      this.x.follow(dt);
      this.y.follow(dt);
    } else if (this.state === 'free') {
      if (!this.moveFreely(dt)) this.end();
    } else if (this.state === 'planned' && !isNew(this.plan!.mark)) {
      this.follow(this.plan!, dt);
    }
  }

  private moveFreely(dt: number): boolean {
    const max = this.getMaxOffset();
    const [fromX, fromY] = [this.x.offset, this.y.offset];
    const goesOn = [this.x.step(dt, max.x), this.y.step(dt, max.y)].includes(true);
    const [x, y] = [this.x.offset, this.y.offset];
    [this.x.offset, this.y.offset] = [fromX, fromY];
    this.moveTo(x, y);
    return goesOn;
  }

  private follow(plan: Plan, dt: number): void {
    plan.elapsed += dt;
    const rest = 1 - Math.min(1, plan.elapsed / plan.seconds);
    const part = 1 - rest ** 3;
    const to = this.clamp(plan.to);
    this.moveTo(plan.from.x + (to.x - plan.from.x) * part, plan.from.y + (to.y - plan.from.y) * part);
    if (rest < 1e-6 && this.plan === plan && this.state === 'planned') this.end();
  }
}
