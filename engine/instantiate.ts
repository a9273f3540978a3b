// Makes trees of nodes from prefabs, and copies of live ones.

import { assets } from './assets/index.ts';
import { bindFields, bindingsOf, failOnGaps, Pointer } from './bind.ts';
import { BUDGET } from './budget.ts';
import { Component } from './component.ts';
import type { Fields, NodeElement } from './element.ts';
import { Node } from './node.ts';
import { loaded, Prefab } from './prefab.ts';

type Open = Record<string, unknown>;

/** Trees that were made in advance, see `makeAhead`. */
const ready = new WeakMap<Prefab, Node[]>();

/** Makes the tree of a prefab, or copies a live one. The tree has no parent yet, but bound fields are set. */
export function instantiate(source: Prefab | Node): Node {
  if (source instanceof Node) return copy(source);
  const made = ready.get(source)?.pop();
  if (made) return made;
  const making = make(source);
  for (;;) {
    const { done, value } = making.next();
    if (done) return value;
  }
}

/** Like `instantiate`, but lets frames be drawn in between. */
export async function instantiateInPieces(source: Prefab): Promise<Node> {
  const making = make(source);
  for (let began = performance.now(); ;) {
    const { done, value } = making.next();
    if (done) return value;
    if (performance.now() - began < BUDGET.treePiece) continue;
    await assets.host.pause?.();
    began = performance.now();
  }
}

/**
 * Makes trees in advance, for a screen that needs many of them as soon as it loads. It replaces those of an earlier call,
 * whose pictures may have been freed.
 */
export async function makeAhead(source: Prefab, count: number): Promise<void> {
  const made: Node[] = [];
  ready.set(source, made);
  for (let i = 0; i < count; i++) made.push(await instantiateInPieces(source));
}

/** It yields after each node, so that making a large tree can be spread over frames. */
type Making<T> = Generator<void, T, void>;

function* make(source: Prefab): Making<Node> {
  const made: Component[] = [];
  const root = yield* build(source.root, made);
  const gaps: string[] = [];
  for (const component of made) {
    gaps.push(...bindFields(component));
    yield;
  }
  failOnGaps(source.name || root.name, gaps);
  return root;
}

/** Children are made first, so that components find them in `onAttached`. */
function* build(element: NodeElement, made: Component[]): Making<Node> {
  const node = new Node();
  fill(node, element.fields);
  for (const child of element.children) node.addChild(yield* build(child, made));
  for (const { type, fields } of element.components) {
    const component = new type();
    const meant = (value: unknown): unknown => (value instanceof Pointer ? value.from(node) : loaded(value));
    fill(component, fields, (value) => (typeof value === 'object' && value ? renew(value, meant) : value));
    component._given = fields;
    node._attach(component);
    made.push(component);
  }
  yield;
  return node;
}

function fill(target: object, fields: Fields, each?: (value: unknown) => unknown): void {
  for (const field in fields) {
    const value = fields[field];
    if (value !== undefined) (target as Open)[field] = each ? each(value) : value;
  }
}

/** Copies lists and records, so that no two trees share them. */
function renew(value: unknown, each: (value: unknown) => unknown): unknown {
  if (Array.isArray(value)) return value.map((item) => renew(item, each));
  const own = each(value);
  if (own !== value || !isRecord(value)) return own;
  return Object.fromEntries(Object.entries(value).map(([key, item]) => [key, each(item)]));
}

const isRecord = (value: unknown): value is object =>
  typeof value === 'object' && value !== null && Object.getPrototypeOf(value) === Object.prototype;

const NODE_FIELDS =
  'name tag x y scaleX scaleY angle width height anchorX anchorY opacity color zIndex swallowTouches cameraLayer active'.split(
    ' ',
  );

/**
 * Copies a live tree with its current values. References into the tree lead into the copy. Listeners and timers aren't
 * copied.
 */
function copy(source: Node): Node {
  const twins = new Map<unknown, unknown>();
  const root = copyNodes(source, twins);
  fillComponents(source, root, (value) => twins.get(value) ?? value);
  return root;
}

function copyNodes(source: Node, twins: Map<unknown, unknown>): Node {
  const node = new Node();
  twins.set(source, node);
  for (const field of NODE_FIELDS) (node as unknown as Open)[field] = (source as unknown as Open)[field];
  for (const component of source.components) twins.set(component, new (component.constructor as new () => Component)());
  for (const child of source.children) node.addChild(copyNodes(child, twins));
  return node;
}

function fillComponents(source: Node, node: Node, twinOf: (value: unknown) => unknown): void {
  source.children.forEach((child, index) => fillComponents(child, node.children[index]!, twinOf));
  for (const component of source.components) {
    const twin = twinOf(component) as Component;
    const { saved } = component.constructor as typeof Component;
    const bound = bindingsOf(Object.getPrototypeOf(component)).map(({ field }) => field);
    for (const field of new Set([...saved, ...Object.keys(component._given), ...bound])) {
      (twin as unknown as Open)[field] = renew((component as unknown as Open)[field], twinOf);
    }
    twin.enabled = component.enabled;
    twin._given = component._given;
    node._attach(twin);
  }
}
