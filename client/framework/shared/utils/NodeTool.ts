// Helpers for nodes, labels and touches. They do nothing for a destroyed node, since updates may arrive after a screen has
// closed.

import {
  type Component,
  director,
  display,
  Label,
  type Node,
  type Rect,
  RichText,
  Sprite,
  type SpriteFrame,
  stopTweens,
  type TouchEvent,
  tween,
  type Vec2,
} from '#engine';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { logger } from '#engine/log.ts';
import { Button } from '../../ui/components/button/Button.ts';
import { oneAtATime } from '../oneAtATime.ts';
import { type ConvertRectOpt, placeRect, toGame, toHost } from './host-rect.ts';

const log = logger('framework');

export { ConvertRectOpt } from './host-rect.ts';

type Maybe<T> = T | null | undefined;
type Text = string | number;
type TouchHandler = (event: TouchEvent) => void;
/** May return a promise, see `onClickEnd`. */
type TapHandler = (event: TouchEvent) => unknown;

export interface TouchOptions {
  /** Uses the node's button, with its pressed look and its disabled state. */
  useButton?: boolean;
  /** Receives the touch before the child nodes. */
  useCapture?: boolean;
}

/** True if the node exists and isn't destroyed. */
const isLive = (node: Maybe<Node>): node is Node => Boolean(node?.isValid);

/** Returns the component itself or finds it on the node; null if the node is destroyed. */
function componentOf<T extends Component>(target: Maybe<Node | T>, type: new () => T): T | null {
  const node = target && 'node' in target ? target.node : target;
  if (!isLive(node)) return null;
  return target === node ? node.getComponent(type) : (target as T);
}

/** Finds the first component of a type below the node. */
function componentBelow<T extends Component>(node: Maybe<Node>, type: new () => T): T | null {
  if (!isLive(node)) return null;
  for (const child of node.children) {
    const found = child.getComponentInChildren(type);
    if (found) return found;
  }
  return null;
}

type RawTouch = 'touch-start' | 'touch-move' | 'touch-end' | 'touch-cancel';
type Bind = (node: Maybe<Node>, handler: TouchHandler, target?: object, useCapture?: boolean) => void;
type BindWith = (node: Maybe<Node>, handler: TouchHandler, target?: object, options?: TouchOptions) => void;
type Click = (node: Maybe<Node>, handler: TouchHandler, target?: object) => void;
type ButtonBind =
  | 'onTouch'
  | 'onTouchMove'
  | 'onTouchEnd'
  | 'onTouchCannel'
  | 'offTouch'
  | 'offTouchEnd'
  | 'offTouchCannel';

/** Touches of the node itself, whether or not it has a button. */
const raw =
  (operation: 'on' | 'off', type: RawTouch): Bind =>
  (node, handler, target, useCapture = false) => {
    if (isLive(node)) node[operation](type, handler, target, useCapture);
  };

/** Touches through the node's button if it has one. */
const click =
  (type: RawTouch, method: ButtonBind): Click =>
  (node, handler, target) => {
    if (!isLive(node)) return;
    const button = node.getComponent(Button);
    if (button) button[method](handler, target);
    else node.on(type, handler, target);
  };

/** Touches of the node or its button, depending on the options. */
const chosen =
  (operation: 'on' | 'off', type: RawTouch, method: ButtonBind): BindWith =>
  (node, handler, target, { useButton = false, useCapture = false } = {}) => {
    if (!isLive(node)) return;
    if (useButton) node.getComponent(Button)?.[method](handler, target);
    else node[operation](type, handler, target, useCapture);
  };

/** For each node, the function that removes the handler of `setTouchEnd`. */
const touchEnds = new WeakMap<Node, () => void>();

const boxesOverlap = (a: Rect, b: Rect): boolean =>
  a.x <= b.x + b.width && b.x <= a.x + a.width && a.y <= b.y + b.height && b.y <= a.y + a.height;

/** Logs an error for each of the two nodes that is missing. */
function bothLive(node: Maybe<Node>, target: Maybe<Node>, what: string): boolean {
  const complaint = (isLive(node) ? '' : `传入的${what}节点为空,`) + (isLive(target) ? '' : '传入的目标节点为空');
  if (complaint) log.error(complaint);
  return complaint === '';
}

const diagonal = 15 * Math.SQRT1_2;
/** Offsets of the camera while the screen shakes: once around, clockwise. */
const SHAKE: readonly (readonly [x: number, y: number])[] = [
  [diagonal, diagonal],
  [15, 0],
  [diagonal, -diagonal],
  [0, -15],
  [-diagonal, -diagonal],
  [-15, 0],
  [-diagonal, diagonal],
  [0, 15],
  [diagonal, diagonal],
  [0, 0],
];

export const NodeTool = {
  // ---- what a node shows

  setActivity(node: Maybe<Node>, active: boolean): void {
    if (isLive(node)) node.active = active;
  },

  /** @outside */
  getActive: (node: Maybe<Node>): boolean => isLive(node) && node.active,

  setLabel(target: Maybe<Node | Label>, text: Text): void {
    const label = componentOf(target, Label);
    if (label) label.string = String(text);
  },

  /** Sets the first label below the node. */
  setLabelForChild(node: Maybe<Node>, text: Text): void {
    const label = componentBelow(node, Label);
    if (label) label.string = String(text);
  },

  setRichText(target: Maybe<Node | RichText>, text: Text): void {
    const label = componentOf(target, RichText);
    if (label) label.string = String(text);
  },

  /** @outside */
  setRichTextForChild(target: Maybe<Node | Component>, text: Text): void {
    const label = componentBelow(target && 'node' in target ? target.node : target, RichText);
    if (label) label.string = String(text);
  },

  setSpriteFrame(target: Maybe<Node | Sprite>, frame: SpriteFrame | null): void {
    const sprite = componentOf(target, Sprite);
    if (sprite) sprite.spriteFrame = frame;
  },

  /** Calls a method of a component on the node, if both exist. @outside */
  callCustomFun<T extends Component, K extends keyof T>(
    node: Maybe<Node>,
    type: abstract new (...args: any[]) => T,
    method: K,
    ...args: T[K] extends (...args: infer A) => unknown ? A : never
  ): void {
    const component = isLive(node) ? node.getComponent(type) : null;
    (component?.[method] as ((...args: unknown[]) => unknown) | undefined)?.call(component, ...args);
  },

  getCanvas: (): Node | null => director.scene?.getChildByName('Canvas') ?? null,

  // ---- places

  /** The position of the node in the coordinates of the target. */
  getRelativePostion(node: Maybe<Node>, target: Maybe<Node>): Vec2 {
    return bothLive(node, target, '当前') ? target!.toLocal(node!.toWorld()) : { x: 0, y: 0 };
  },

  /** @outside */
  checkNodeIntersect: (node: Maybe<Node>, target: Maybe<Node>): boolean =>
    bothLive(node, target, '原始') && boxesOverlap(node!.getBoundingBoxToWorld(), target!.getBoundingBoxToWorld()),

  checkTouchInBoundingBox(point: Vec2, node: Maybe<Node>): boolean {
    if (isLive(node)) return boxesOverlap({ ...point, width: 0, height: 0 }, node.getBoundingBoxToWorld());
    log.error('传入的目标节点为空：', node);
    return false;
  },

  /** Angle from a to b, from -180 to 180 degrees. @outside */
  getAngelBetweenNodes: (a: Vec2, b: Vec2): number => (Math.atan2(b.y - a.y, b.x - a.x) * 180) / Math.PI,
  /** @outside */
  getDistance: (a: Vec2, b: Vec2): number => Math.hypot(b.x - a.x, b.y - a.y),

  /** Scales an icon down to the width of its frame, minus a margin. @outside */
  mathIconScaleInFrame(
    icon: { width: number },
    frame: { width: number },
    margin = 0,
  ): { xScale: number; yScale: number } {
    const ratio = frame.width / icon.width;
    const scale = ratio > 1 ? 1 : ratio - margin;
    return { xScale: scale, yScale: scale };
  },

  // ---- touches of the node itself

  onTouchStart: raw('on', 'touch-start'),
  onTouchMove: raw('on', 'touch-move'),
  onTouchEnd: raw('on', 'touch-end'),
  onTouchCancel: raw('on', 'touch-cancel'),
  offTouchStart: raw('off', 'touch-start'),
  offTouchMove: raw('off', 'touch-move'),
  offTouchEnd: raw('off', 'touch-end'),
  offTouchCancel: raw('off', 'touch-cancel'),

  /** Adds the click sound. This listener can't be removed. */
  onTouchEndWithAudio(node: Maybe<Node>, handler?: TouchHandler | null, target?: object, useCapture = false): void {
    const withAudio = (event: TouchEvent): void => {
      playClickAudio();
      handler?.call(target, event);
    };
    raw('on', 'touch-end')(node, withAudio, undefined, useCapture);
  },

  // ---- clicks: of the button where there is one, otherwise touches of the node

  onClickStart: click('touch-start', 'onTouch'),
  onClickMove: click('touch-move', 'onTouchMove'),
  onClickCannel: click('touch-cancel', 'onTouchCannel'),
  /** Ignores taps while the promise of a previous tap is pending. */
  onClickEnd(node: Maybe<Node>, handler: TapHandler, target?: object): void {
    click('touch-end', 'onTouchEnd')(node, oneAtATime(handler), target);
  },

  /** Without a handler, removes all of them: list rows add theirs again each time they are filled. */
  offClickEnd(node: Maybe<Node>, handler?: TapHandler, target?: object): void {
    if (!isLive(node)) return;
    const button = node.getComponent(Button);
    const bound = handler && oneAtATime(handler);
    if (button) button.offTouchEnd(bound, target);
    else node.off('touch-end', bound, target);
  },

  touchStart: chosen('on', 'touch-start', 'onTouch'),
  touchMove: chosen('on', 'touch-move', 'onTouchMove'),
  touchEnd: chosen('on', 'touch-end', 'onTouchEnd'),
  touchCannel: chosen('on', 'touch-cancel', 'onTouchCannel'),
  touchStartOff: chosen('off', 'touch-start', 'offTouch'),
  touchEndOff: chosen('off', 'touch-end', 'offTouchEnd'),
  touchCannelOff: chosen('off', 'touch-cancel', 'offTouchCannel'),

  /** Replaces the handler that was set before, so that list rows can be filled again. @outside */
  setTouchEnd(node: Node, handler: TapHandler, target?: object, useCapture = false): void {
    NodeTool.unsetTouchEnd(node);
    const wrapper = oneAtATime((event: TouchEvent) => handler.call(target, event));
    const useButton = node.getComponent(Button) !== null;
    NodeTool.touchEnd(node, wrapper, undefined, { useButton, useCapture });
    touchEnds.set(node, () => NodeTool.touchEndOff(node, wrapper, undefined, { useButton, useCapture }));
  },

  unsetTouchEnd(node: Node): void {
    touchEnds.get(node)?.();
    touchEnds.delete(node);
  },

  /** False: nodes underneath receive the touches too. */
  setSwallowTouches(node: Maybe<Node>, swallow: boolean): void {
    if (isLive(node)) node.swallowTouches = swallow;
  },

  // ---- camera and host

  /** @outside */
  vibrateScreen(points = SHAKE): void {
    const camera = NodeTool.getCanvas()?.getChildByName('Main Camera');
    if (!camera) return;
    stopTweens(camera);
    camera.setPosition(0, 0);
    const shake = tween(camera);
    for (const [x, y] of [...points.slice(0, 1), ...points]) shake.to(0.03, { x, y });
    shake.set({ x: 0, y: 0 }).start();
  },

  /** Converts a rectangle from the scene to host coordinates: origin at the top left, y down. @outside */
  convertToPlatRect: (rect: Rect): Rect => toHost(rect, display.winSize),
  /** @outside */
  convertToGameRect: (rect: Rect): Rect => toGame(rect, display.winSize),
  convertToPlatRectWithOpt: (options: ConvertRectOpt): Rect =>
    toHost(placeRect(options, display.winSize), display.winSize),

  /** Position of a host widget that has the size of the node. @outside */
  convertToPlatRect2(node: Node): Vec2 {
    const { width, height } = node;
    const { x, y } = node.toWorld();
    const rect = toHost({ x: x - width / 2, y: y - height / 2, width, height }, display.winSize);
    return { x: rect.x, y: rect.y };
  },
};
