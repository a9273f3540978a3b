// Loops up the tree begin with `this`.
// oxlint-disable typescript/no-this-alias

import { bindFields, failOnGaps } from './bind.ts';
import type { Component } from './component.ts';
import type { ScrollView } from './controls/scroll-view.ts';
import { Emitter } from './emitter.ts';
import type { BlockInput } from './input.ts';
import type { Label } from './label.ts';
import type { Layout } from './layout.ts';
import { endLater, enable, load, switchOff, switchOn } from './life.ts';
import type { Mask } from './mask.ts';
import type { Sprite } from './sprite.ts';
import type { Class, Color, Rect, Vec2 } from './values.ts';
import { Changed } from './view.ts';
import type { NodeView } from './view.ts';
import type { Widget } from './widget.ts';

/**
 * An object in the scene, with a position and a size; its components give it a look and behaviour. Units are design units,
 * x to the right, y up; angles are degrees, counter-clockwise. A child's position is relative to its parent's anchor point.
 */
export class Node extends Emitter {
  static readonly MAX_Z = 32767;

  name: string;
  tag = 0;
  /** False: nodes below get the touch, too. */
  swallowTouches = true;
  /** The node and its children ignore touches. */
  isPassable = false;
  /**
   * Minimum width and height for touches: a smaller node also gets touches beside it, unless another one with a grip is
   * closer.
   */
  grip = 0;
  /**
   * For how many busy frames the node's destruction may be postponed. Destroying a screen takes as long as showing the next
   * one.
   */
  endDelay = 0;
  /**
   * For screens: the next time it is shown, `onLoad` of its components may spread over several frames, while the game waits.
   */
  comesInParts = false;
  // The first component of each of these kinds.
  readonly label: Label | null = null;
  readonly sprite: Sprite | null = null;
  readonly widget: Widget | null = null;
  readonly layout: Layout | null = null;
  readonly mask: Mask | null = null;
  readonly blocker: BlockInput | null = null;
  readonly scroller: ScrollView | null = null;
  components: readonly Component[] = [];

  /** @internal Set by the renderer. */ view: NodeView | null = null;
  /** @internal */ _children: Node[] = [];
  /** @internal */ _active = true;
  /** @internal */ _shown = false;
  /** @internal 0 gets touches, 1 doesn't, 2 nor do its children. */ _touchPause: 0 | 1 | 2 = 0;
  /** @internal */ _cos = 1;
  /** @internal */ _sin = 0;
  private _parent: Node | null = null;
  private _valid = true;
  private _x = 0;
  private _y = 0;
  private _scaleX = 1;
  private _scaleY = 1;
  private _angle = 0;
  private _width = 0;
  private _height = 0;
  private _anchorX = 0.5;
  private _anchorY = 0.5;
  private _opacity = 255;
  private _color: Color = 0xffffff;
  private _zIndex = 0;
  private _cameraLayer = false;
  /** A caller may be iterating over the list, so the next change makes a new one. */
  private childrenShared = false;
  /** Children in drawing order; null when outdated. */
  private sorted: readonly Node[] | null = null;

  constructor(name = '') {
    super();
    this.name = name;
  }

  // ---- position and appearance

  get x(): number {
    return this._x;
  }
  set x(value: number) {
    if (value === this._x) return;
    this._x = value;
    this.view?.changed(Changed.spot);
  }
  get y(): number {
    return this._y;
  }
  set y(value: number) {
    if (value === this._y) return;
    this._y = value;
    this.view?.changed(Changed.spot);
  }
  /** Sets both axes, returns that of x. */
  get scale(): number {
    return this._scaleX;
  }
  set scale(value: number) {
    this.scaleX = value;
    this.scaleY = value;
  }
  get scaleX(): number {
    return this._scaleX;
  }
  set scaleX(value: number) {
    if (value === this._scaleX) return;
    this._scaleX = value;
    this.view?.changed(Changed.place);
  }
  get scaleY(): number {
    return this._scaleY;
  }
  set scaleY(value: number) {
    if (value === this._scaleY) return;
    this._scaleY = value;
    this.view?.changed(Changed.place);
  }
  get angle(): number {
    return this._angle;
  }
  set angle(value: number) {
    if (value === this._angle) return;
    this._angle = value;
    const radians = (value * Math.PI) / 180;
    this._cos = Math.cos(radians);
    this._sin = Math.sin(radians);
    this.view?.changed(Changed.place);
  }
  get width(): number {
    return this._width;
  }
  set width(value: number) {
    this.setSize(value, this._height);
  }
  get height(): number {
    return this._height;
  }
  set height(value: number) {
    this.setSize(this._width, value);
  }
  get anchorX(): number {
    return this._anchorX;
  }
  set anchorX(value: number) {
    this.setAnchor(value, this._anchorY);
  }
  get anchorY(): number {
    return this._anchorY;
  }
  set anchorY(value: number) {
    this.setAnchor(this._anchorX, value);
  }
  /** 0 to 255. It also applies to the children. */
  get opacity(): number {
    return this._opacity;
  }
  set opacity(value: number) {
    if (value === this._opacity) return;
    this._opacity = value;
    this.view?.changed(Changed.look);
  }
  /** Tints the node's own picture and text, not its children. */
  get color(): Color {
    return this._color;
  }
  set color(value: Color) {
    if (value === this._color) return;
    this._color = value;
    this.view?.changed(Changed.look);
  }
  /** The subtree is a render group of its own, so that moving it as a whole costs next to nothing. */
  get cameraLayer(): boolean {
    return this._cameraLayer;
  }
  set cameraLayer(value: boolean) {
    if (value === this._cameraLayer) return;
    this._cameraLayer = value;
    this.view?.changed(Changed.look);
  }

  setPosition(x: number, y: number): void {
    if (x === this._x && y === this._y) return;
    this._x = x;
    this._y = y;
    this.view?.changed(Changed.spot);
  }

  setSize(width: number, height: number): void {
    if (width === this._width && height === this._height) return;
    this._width = width;
    this._height = height;
    this.boxChanged();
  }

  /** Moves the node's own picture and box, not its children. */
  setAnchor(x: number, y: number): void {
    if (x === this._anchorX && y === this._anchorY) return;
    this._anchorX = x;
    this._anchorY = y;
    this.boxChanged();
  }

  private boxChanged(): void {
    this._parent?.layout?.markDirty();
    for (const component of this.components) component.onBoxChanged?.();
  }

  // ---- tree

  /** In sibling order. The returned list never changes, so it is safe to add or remove children while iterating. */
  get children(): readonly Node[] {
    this.childrenShared = true;
    return this._children;
  }

  get parent(): Node | null {
    return this._parent;
  }
  set parent(value: Node | null) {
    if (value) value.addChild(this);
    else this.removeFromParent();
  }

  /** Keeps the child's local position. If both are shown, the child is loaded and enabled before this returns. */
  addChild(child: Node, index = this._children.length): void {
    if (!child._valid) return;
    for (let node: Node | null = this; node; node = node._parent) {
      if (node === child) throw new Error(`"${child.name}" cannot stand below itself`);
    }
    child.leaveParent();
    child._parent = this;
    this.ownChildren().splice(index, 0, child);
    this.childrenChanged();
    child.followParent();
  }

  /** Detaches the node without destroying it: listeners, timers and tweens stay. */
  removeFromParent(): void {
    if (!this._parent || !this._valid) return;
    this.leaveParent();
    this._parent = null;
    this.followParent();
  }

  /** Changes the parent and keeps position, angle and size on the screen. */
  moveTo(parent: Node): void {
    const { x, y } = parent.toLocal(this.toWorld());
    const from = this.worldForm();
    const to = parent.worldForm();
    this.setPosition(x, y);
    this.angle = from.angle - to.angle;
    this.scaleX = from.scaleX / to.scaleX;
    this.scaleY = from.scaleY / to.scaleY;
    parent.addChild(this);
  }

  private worldForm(): { angle: number; scaleX: number; scaleY: number } {
    const form = { angle: 0, scaleX: 1, scaleY: 1 };
    for (let node: Node | null = this; node; node = node._parent) {
      form.angle += node._angle;
      form.scaleX *= node._scaleX;
      form.scaleY *= node._scaleY;
    }
    return form;
  }

  /** @outside */
  removeAllChildren(): void {
    for (const child of this.children) child.removeFromParent();
  }

  destroyAllChildren(): void {
    for (const child of this.children) child.destroy();
  }

  getChildByName(name: string): Node | null {
    return this._children.find((child) => child.name === name) ?? null;
  }

  /** The node at a path of names, such as "nd_main/btn_close". */
  find(path: string): Node | null {
    let node: Node | null = this;
    for (const name of path.split('/')) node = node?.getChildByName(name) ?? null;
    return node;
  }

  /** -1 means last. */
  get siblingIndex(): number {
    return this._parent ? this._parent._children.indexOf(this) : 0;
  }
  set siblingIndex(value: number) {
    const parent = this._parent;
    if (!parent || value === this.siblingIndex) return;
    const list = parent.ownChildren();
    list.splice(list.indexOf(this), 1);
    list.splice(value < 0 ? list.length : value, 0, this);
    parent.childrenChanged();
  }

  /** Siblings with a higher value are drawn on top. The order of `children` stays. */
  get zIndex(): number {
    return this._zIndex;
  }
  set zIndex(value: number) {
    if (value === this._zIndex) return;
    this._zIndex = value;
    this._parent?.orderChanged();
  }

  /** The children from the lowest to the topmost. */
  get drawOrder(): readonly Node[] {
    if (!this.sorted) {
      this.sorted = this.children;
      if (this._children.some((child) => child._zIndex !== 0)) {
        this.sorted = [...this._children].sort((a, b) => a._zIndex - b._zIndex);
      }
    }
    return this.sorted;
  }

  sortChildren(): void {
    this.orderChanged();
  }

  private ownChildren(): Node[] {
    if (this.childrenShared) {
      this._children = [...this._children];
      this.childrenShared = false;
    }
    return this._children;
  }

  private orderChanged(): void {
    this.sorted = null;
    this.view?.changed(Changed.order);
  }

  private childrenChanged(): void {
    this.orderChanged();
    this.layout?.markDirty();
  }

  private leaveParent(): void {
    const parent = this._parent;
    const index = parent ? parent._children.indexOf(this) : -1;
    if (index < 0) return;
    parent!.ownChildren().splice(index, 1);
    parent!.childrenChanged();
  }

  // ---- life cycle

  get isValid(): boolean {
    return this._valid;
  }

  /** The node is shown if it and all its parents are active. */
  get active(): boolean {
    return this._active;
  }
  set active(value: boolean) {
    if (value === this._active) return;
    this._active = value;
    this.view?.changed(Changed.look);
    this._parent?.layout?.markDirty();
    this.followParent();
  }

  get activeInHierarchy(): boolean {
    return this._shown;
  }

  private followParent(): void {
    const shown = this._active && this._valid && this._parent !== null && this._parent._shown;
    if (shown === this._shown) return;
    if (shown) switchOn(this);
    else switchOff(this);
  }

  /**
   * Invalidates, disables and detaches the node at once. `onDestroy` follows at the end of the frame, or a few frames later.
   */
  destroy(): void {
    if (!this._valid) return;
    this._invalidate();
    if (this._shown) switchOff(this);
    this.leaveParent();
    endLater(this);
  }

  /** @internal */
  _invalidate(): void {
    if (!this._valid) return;
    this._valid = false;
    for (const component of this.components) component._valid = false;
    for (const child of this._children) child._invalidate();
  }

  /** @internal The last step of destruction. */
  _release(): void {
    this.dropListeners();
    this.view?.destroy();
    this.view = null;
    this._parent = null;
  }

  // ---- components

  addComponent<T extends Component>(type: new () => T, props?: Partial<T>): T {
    const component = new type();
    if (props) {
      Object.assign(component, props);
      component._given = props;
    }
    this._attach(component);
    failOnGaps(this.name, bindFields(component));
    load(component);
    enable(component);
    return component;
  }

  /** @internal */
  _attach(component: Component): void {
    (component as { node: Node }).node = this;
    this.components = [...this.components, component];
    const { slot } = component.constructor as typeof Component;
    if (slot && !this[slot]) (this as Record<typeof slot, unknown>)[slot] = component;
    component.onAttached?.();
  }

  /** @internal */
  _detach(component: Component): void {
    this.components = this.components.filter((other) => other !== component);
    const { slot } = component.constructor as typeof Component;
    if (slot && (this[slot] as unknown) === component) {
      const next = this.components.find((other) => (other.constructor as typeof Component).slot === slot);
      (this as Record<typeof slot, unknown>)[slot] = next ?? null;
    }
  }

  /** The first component of the class, a subclass of it, or the class of that name. */
  getComponent<T>(type: Class<T>): T | null;
  getComponent(className: string): Component | null;
  getComponent(type: Class<unknown> | string): unknown {
    for (const component of this.components) if (isA(component, type)) return component;
    return null;
  }

  getComponents<T>(type: Class<T>): T[] {
    return this.components.filter((component) => component instanceof type) as T[];
  }

  /** Searches the node, then its children, depth first. */
  getComponentInChildren<T>(type: Class<T>): T | null {
    let found = this.getComponent(type);
    for (let i = 0; !found && i < this._children.length; i++) found = this._children[i]!.getComponentInChildren(type);
    return found;
  }

  getComponentsInChildren<T>(type: Class<T>): T[] {
    const found = this.getComponents(type);
    for (const child of this._children) found.push(...child.getComponentsInChildren(type));
    return found;
  }

  // ---- coordinates

  /** Converts a local point to a world point; by default the node's anchor. */
  toWorld(point?: Vec2): Vec2 {
    let x = point?.x ?? 0;
    let y = point?.y ?? 0;
    for (let node: Node | null = this; node; node = node._parent) {
      const sx = x * node._scaleX;
      const sy = y * node._scaleY;
      x = node._x + sx * node._cos - sy * node._sin;
      y = node._y + sx * node._sin + sy * node._cos;
    }
    return { x, y };
  }

  toLocal(world: Vec2): Vec2 {
    const { x, y } = this._parent ? this._parent.toLocal(world) : world;
    const dx = x - this._x;
    const dy = y - this._y;
    return { x: (dx * this._cos + dy * this._sin) / this._scaleX, y: (dy * this._cos - dx * this._sin) / this._scaleY };
  }

  /** The node's box in its own coordinates. */
  get box(): Rect {
    const { _width: width, _height: height } = this;
    return { x: -this._anchorX * width, y: -this._anchorY * height, width, height };
  }

  /** The node's box in its parent's coordinates, without children. */
  getBoundingBox(): Rect {
    return this.boundsOf((corner) => this.toParent(corner));
  }

  getBoundingBoxToWorld(): Rect {
    return this.boundsOf((corner) => this.toWorld(corner));
  }

  private toParent({ x, y }: Vec2): Vec2 {
    const sx = x * this._scaleX;
    const sy = y * this._scaleY;
    return { x: this._x + sx * this._cos - sy * this._sin, y: this._y + sx * this._sin + sy * this._cos };
  }

  private boundsOf(convert: (corner: Vec2) => Vec2): Rect {
    const left = -this._anchorX * this._width;
    const bottom = -this._anchorY * this._height;
    const corners = [
      convert({ x: left, y: bottom }),
      convert({ x: left + this._width, y: bottom }),
      convert({ x: left, y: bottom + this._height }),
      convert({ x: left + this._width, y: bottom + this._height }),
    ];
    const x = Math.min(...corners.map((corner) => corner.x));
    const y = Math.min(...corners.map((corner) => corner.y));
    const right = Math.max(...corners.map((corner) => corner.x));
    const top = Math.max(...corners.map((corner) => corner.y));
    return { x, y, width: right - x, height: top - y };
  }

  /**
   * Whether a world point lies in the node's box, which counts as at least `least` wide and high. False for an empty box.
   */
  hitTest(world: Vec2, least = 0): boolean {
    const { x, y } = this.toLocal(world);
    const besideX = Math.max(0, least - this._width) / 2;
    const besideY = Math.max(0, least - this._height) / 2;
    const left = -this._anchorX * this._width;
    const bottom = -this._anchorY * this._height;
    const inX = x >= left - besideX && x <= left + this._width + besideX;
    const inY = y >= bottom - besideY && y <= bottom + this._height + besideY;
    return inX && inY && this._width > 0 && this._height > 0;
  }

  // ---- touches

  /** The node ignores touches until `resumeTouches`. */
  pauseTouches(withChildren = false): void {
    this._touchPause = withChildren ? 2 : 1;
  }

  resumeTouches(withChildren = false): void {
    this._touchPause = 0;
    if (withChildren) for (const child of this._children) child.resumeTouches(true);
  }
}

function isA(component: Component, type: Class<unknown> | string): boolean {
  if (typeof type !== 'string') return component instanceof type;
  for (let proto = Object.getPrototypeOf(component); proto; proto = Object.getPrototypeOf(proto)) {
    if (proto.constructor.name === type) return true;
  }
  return false;
}

/** The root node. Its origin is the lower left corner of the window. */
export class Scene extends Node {
  constructor(name = '') {
    super(name);
    this.setAnchor(0, 0);
  }
}
