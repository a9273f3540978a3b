// Touches: finds the nodes that get a finger, and sends them its events by capture and bubbling. The mouse counts as a
// finger.

import { clock } from './clock.ts';
import { director } from './director.ts';
import { report } from './errors.ts';
import type { Node } from './node.ts';
import type { Vec2 } from './values.ts';

export type TouchType = 'touch-start' | 'touch-move' | 'touch-end' | 'touch-cancel';

/** A finger. Its methods return current values, also in an old event. */
export interface Touch {
  readonly id: number;
  /** World points. */
  getLocation(): Vec2;
  getStartLocation(): Vec2;
  /** Its movement since the last event of any finger. */
  getDelta(): Vec2;
}

export interface TouchEvent extends Touch {
  readonly type: TouchType;
  readonly target: Node;
  readonly currentTarget: Node;
  readonly touch: Touch;
  getID(): number;
  /** All fingers, in the order in which they touched. */
  getTouches(): readonly Touch[];
  stopPropagation(): void;
}

/** A scroll view. It follows every finger that touches its node or children, and may take it over with `takeFinger`. */
export interface Scroller {
  readonly node: Node;
  touchStart(event: TouchEvent): void;
  touchMove(event: TouchEvent): void;
  touchEnd(event: TouchEvent): void;
  touchCancel(event: TouchEvent): void;
}

const TYPES: readonly TouchType[] = ['touch-start', 'touch-move', 'touch-end', 'touch-cancel'];

/** The nodes from the scene down to a target. `deaf`: the target only blocks the touch from others. */
interface Way {
  readonly nodes: readonly Node[];
  readonly deaf: boolean;
}

class Finger implements Touch {
  readonly start: Vec2;
  before: Vec2;
  ways: Way[] = [];
  /** From the innermost to the outermost. */
  scrollers: Scroller[] = [];
  takenBy: Scroller | null = null;

  constructor(
    readonly id: number,
    public at: Vec2,
  ) {
    this.start = at;
    this.before = at;
  }

  getLocation(): Vec2 {
    return { ...this.at };
  }
  getStartLocation(): Vec2 {
    return { ...this.start };
  }
  getDelta(): Vec2 {
    return { x: this.at.x - this.before.x, y: this.at.y - this.before.y };
  }

  moveTo(at: Vec2): void {
    for (const other of fingers) other.before = other.at;
    this.at = at;
  }
}

class FingerEvent implements TouchEvent {
  currentTarget: Node;
  stopped = false;

  constructor(
    readonly type: TouchType,
    readonly touch: Finger,
    readonly target: Node,
  ) {
    this.currentTarget = target;
  }

  get id(): number {
    return this.touch.id;
  }
  getID(): number {
    return this.touch.id;
  }
  getLocation(): Vec2 {
    return this.touch.getLocation();
  }
  getStartLocation(): Vec2 {
    return this.touch.getStartLocation();
  }
  getDelta(): Vec2 {
    return this.touch.getDelta();
  }
  getTouches(): readonly Touch[] {
    return [...fingers];
  }
  stopPropagation(): void {
    this.stopped = true;
  }
}

let fingers: Finger[] = [];

// ---- finding who gets a touch

interface Found {
  readonly at: Vec2;
  readonly hears: (node: Node) => boolean;
  readonly ways: Way[];
  /** Nodes that already get the touch by capture or bubbling. */
  readonly told: Set<Node>;
}

const hearsTouch = (node: Node): boolean =>
  node.scroller?.enabled === true || TYPES.some((type) => node.hears(type, false));
const hearsWheel = (node: Node): boolean => hearsTouch(node) || node.hears('mouse-wheel');

function waysTo(at: Vec2, hears: (node: Node) => boolean): Way[] {
  const found: Found = { at, hears, ways: [], told: new Set() };
  if (director.scene) offer(director.scene, [], found);
  return found.ways;
}

/** The shown nodes from this one down whose grip contains the point. */
function gripsAt(at: Vec2, node: Node): Node[] {
  if (!node._shown || node.isPassable) return [];
  const below = node.children.flatMap((child) => gripsAt(at, child));
  return node.grip > 0 && node.hitTest(at, node.grip) ? [node, ...below] : below;
}

/** The point in the node's box that is closest to `at`. */
function nearestIn(node: Node, at: Vec2): Vec2 {
  const { x, y } = node.toLocal(at);
  const { x: left, y: bottom, width, height } = node.box;
  const within = (value: number, from: number, size: number): number =>
    Math.min(Math.max(value, from + 1), from + size - 1);
  return node.toWorld({ x: within(x, left, width), y: within(y, bottom, height) });
}

/** Like `waysTo`, but a touch that hits no button goes to the closest small button whose grip it hits. */
function waysOfFinger(at: Vec2): Way[] {
  const exact = waysTo(at, hearsTouch);
  if (!director.scene || exact[0]?.nodes.some((node) => node.grip > 0)) return exact;
  const near = gripsAt(at, director.scene).map((button) => {
    const spot = nearestIn(button, at);
    return { button, spot, distance: Math.hypot(spot.x - at.x, spot.y - at.y) };
  });
  for (const { button, spot } of near.sort((a, b) => a.distance - b.distance)) {
    const ways = waysTo(spot, hearsTouch);
    const isCovered = ways[0]?.nodes.at(-1) !== button;
    if (!isCovered && exact.every(({ nodes }) => nodes.at(-1)!.hitTest(spot))) return ways;
  }
  return exact;
}

/** Offers the touch to the node and its children, topmost first. True if the nodes below don't get it. */
function offer(node: Node, above: readonly Node[], found: Found): boolean {
  if (!node._shown || node.isPassable || (node.mask && !node.mask.shows(found.at))) return false;
  const nodes = [...above, node];
  const { drawOrder } = node;
  for (let i = drawOrder.length - 1; i >= 0; i--) if (offer(drawOrder[i]!, nodes, found)) return true;
  const blocks = node.blocker?.enabled === true;
  const hears = found.hears(node);
  if ((!blocks && !hears) || found.told.has(node) || !node.hitTest(found.at)) return false;
  found.ways.push({ nodes, deaf: !hears });
  for (const each of nodes) found.told.add(each);
  return blocks || node.swallowTouches;
}

// ---- sending events

/**
 * Sends an event: capture from the scene down to the target, then bubbling up. Nodes that were hidden meanwhile are skipped.
 */
function tell({ nodes, deaf }: Way, type: TouchType, finger: Finger): void {
  const last = nodes.length - 1;
  const event = new FingerEvent(type, finger, nodes[last]!);
  const hear = (node: Node, capture: boolean): void => {
    if (event.stopped || !node._shown || node._touchPause > 0) return;
    event.currentTarget = node;
    node._call(type, capture, [event]);
  };
  for (let i = 0; i < last; i++) hear(nodes[i]!, true);
  if (deaf || nodes[last]!._touchPause > 0 || nodes.some((node) => node._touchPause === 2)) return;
  hear(nodes[last]!, true);
  for (let i = last; i >= 0; i--) hear(nodes[i]!, false);
}

const HANDLERS = {
  'touch-start': 'touchStart',
  'touch-move': 'touchMove',
  'touch-end': 'touchEnd',
  'touch-cancel': 'touchCancel',
} as const;

function tellScrollers(finger: Finger, type: TouchType): void {
  if (finger.scrollers.length === 0) return;
  const event = new FingerEvent(type, finger, finger.ways[0]!.nodes.at(-1)!);
  const ends = type === 'touch-end' || type === 'touch-cancel';
  for (const scroller of finger.scrollers) {
    if (!ends && finger.takenBy && finger.takenBy !== scroller) continue;
    try {
      scroller[HANDLERS[type]](event);
    } catch (error) {
      report(error, `${type} of a scroll view`);
    }
  }
}

/** A scroll view takes the finger over: the nodes below it get `touch-cancel`. False if another view has it. */
export function takeFinger(event: TouchEvent, scroller: Scroller): boolean {
  const finger = event.touch as Finger;
  if (finger.takenBy) return finger.takenBy === scroller;
  finger.takenBy = scroller;
  const inside = finger.ways.filter(({ nodes }) => nodes.includes(scroller.node));
  const { nodes } = inside[0]!;
  const own: Way = { nodes: nodes.slice(0, nodes.indexOf(scroller.node) + 1), deaf: false };
  finger.ways = [own, ...finger.ways.filter((way) => !inside.includes(way))];
  if (event.type === 'touch-start') return true;
  for (const way of inside) if (way.nodes.at(-1) !== scroller.node) tell(way, 'touch-cancel', finger);
  return true;
}

// ---- called by the host

const fingerOf = (id: number): Finger | undefined => fingers.find((finger) => finger.id === id);

function lift(finger: Finger, type: 'touch-end' | 'touch-cancel'): void {
  tellScrollers(finger, type);
  for (const way of finger.ways) {
    const target = way.nodes.at(-1)!;
    const inside = type === 'touch-end' && target.hitTest(finger.at, target.grip);
    tell(way, inside ? 'touch-end' : 'touch-cancel', finger);
  }
  fingers = fingers.filter((other) => other !== finger);
}

/** The host reports fingers here, in world points. */
export const touches = {
  /** False: only one finger at a time counts. */
  several: true,
  /** While it returns false, new touches are ignored, and lifting a finger is no tap. */
  admits: (): boolean => true,
  /** Where and when, in the engine's time, the last finger was lifted. */
  lifted: { time: -Infinity, x: 0, y: 0 },

  down(id: number, at: Vec2): void {
    if (!touches.admits() || fingerOf(id) || (!touches.several && fingers.length > 0)) return;
    const finger = new Finger(id, at);
    finger.ways = waysOfFinger(at);
    const nodes = new Set(finger.ways.flatMap((way) => [...way.nodes].reverse()));
    for (const { scroller } of nodes) if (scroller?.enabled) finger.scrollers.push(scroller);
    fingers.push(finger);
    finger.moveTo(at);
    tellScrollers(finger, 'touch-start');
    for (const way of finger.ways) tell(way, 'touch-start', finger);
  },

  move(id: number, at: Vec2): void {
    const finger = fingerOf(id);
    if (!finger || (finger.at.x === at.x && finger.at.y === at.y)) return;
    finger.moveTo(at);
    tellScrollers(finger, 'touch-move');
    for (const way of finger.ways) tell(way, 'touch-move', finger);
  },

  up(id: number, at: Vec2): void {
    const finger = fingerOf(id);
    if (!finger) return;
    const began = performance.now();
    finger.moveTo(at);
    touches.lifted = { time: clock.time, x: at.x, y: at.y };
    lift(finger, touches.admits() ? 'touch-end' : 'touch-cancel');
    clock.taps += performance.now() - began;
  },

  /** The system has cancelled the touch. */
  cancel(id: number): void {
    const finger = fingerOf(id);
    if (finger) lift(finger, 'touch-cancel');
  },

  /**
   * Sends a turn of the mouse wheel to the topmost node under the pointer, or the nearest parent that listens. `scrollY` is
   * positive for scrolling up, `scrollX` for scrolling left.
   */
  wheel(scrollY: number, at: Vec2, scrollX = 0): void {
    const nodes = waysTo(at, hearsWheel)[0]?.nodes ?? [];
    const listener = nodes.findLast((node) => node.hears('mouse-wheel'));
    listener?.emit('mouse-wheel', { scrollX, scrollY, getLocation: () => ({ ...at }) });
  },
};

/** Whether a touch in the middle of the node would reach it, and not something above it. */
export function isWithinReach(node: Node): boolean {
  const { x, y, width, height } = node.getBoundingBoxToWorld();
  const [first] = waysTo({ x: x + width / 2, y: y + height / 2 }, hearsTouch);
  return first?.nodes.includes(node) === true;
}

/** For tests. */
export function dropFingers(): void {
  fingers = [];
  touches.several = true;
  touches.lifted.time = -Infinity;
}
