// The life cycle of nodes and components: showing, hiding, destroying, and the hooks that run in each frame.

import { BUDGET } from './budget.ts';
import type { Component } from './component.ts';
import { report, runMeasured } from './errors.ts';
import type { Node } from './node.ts';
import { Roll } from './roll.ts';

type Hook = 'onLoad' | 'onEnable' | 'onDisable' | 'onDestroy' | 'onRelease' | 'onAttached';

/**
 * The remaining steps of screens that load over several frames (`comesInParts`), and calls that wait until they are done.
 */
const coming: (() => void)[] = [];
let comesSince = 0;
/** Enabled components whose `start` hasn't run, in order. */
let starting: Component[] = [];
const updating = new Roll();
const animating = new Roll();
const lateUpdating = new Roll();
const settling = new Roll();
/** Layouts that depend on each other take a few passes. The limit stops those that contradict each other. */
const MOST_PASSES = 8;
let dying: (Node | Component)[] = [];
/** Nodes that are being destroyed. */
const ending: Node[] = [];
/** Whether `start` of any component ran in this frame. */
let hasStarted = false;

export function callHook(component: Component, hook: Hook): void {
  try {
    component[hook]?.();
  } catch (error) {
    report(error, `${hook} of ${component.constructor.name} on "${component.node.name}"`);
  }
}

function collect(node: Node, into: Node[]): Node[] {
  into.push(node);
  for (const child of node._children) if (child._active) collect(child, into);
  return into;
}

/** Shows a subtree: aligns all nodes, then loads and then enables their components, parents first. */
export function switchOn(root: Node): void {
  const nodes = collect(root, []);
  const began = performance.now();
  for (const node of nodes) node._shown = true;
  for (const node of nodes) if (node.widget?.enabled) settle(node.widget);
  const steps = nodes.map((node) => () => node.components.forEach(load));
  const last = (): void => nodes.forEach((node) => node.components.forEach(enable));
  if (!root.comesInParts) {
    for (const step of steps) step();
    return last();
  }
  root.comesInParts = false;
  if (coming.length === 0) comesSince = began;
  coming.push(...steps, last);
  hasCome(BUDGET.firstSteps, began);
}

/** Calls `act` at once, or if a screen is still loading, when that is complete. For code that mustn't meet half a screen. */
export function whenComplete(act: () => void): void {
  if (coming.length === 0) return act();
  coming.push(act);
  if (performance.now() - comesSince > BUDGET.lateScreen) hasCome(0);
}

/** Continues to load screens for `most` milliseconds. False if more is left to load, or if it took half of that time. */
export function hasCome(most: number, began = performance.now()): boolean {
  if (coming.length === 0) return true;
  const isLate = began - comesSince > BUDGET.lateScreen;
  while (coming.length > 0 && (isLate || performance.now() - began < most)) coming.shift()!();
  return coming.length === 0 && performance.now() - began < most / 2;
}

/** Runs `onLoad` once. If an earlier hook has hidden the node, it runs when the node is shown. */
export function load(component: Component): void {
  if (component._loaded || !component.node._shown || !component.isValid) return;
  component._loaded = true;
  callHook(component, 'onLoad');
}

export function enable(component: Component): void {
  if (component._on || !component.enabled || !component._loaded || !component.node._shown || !component.isValid) return;
  component._on = true;
  component._turn++;
  if (!component._started) starting.push(component);
  if (component.update) updating.add(component);
  if (component.stepAnimation) animating.add(component);
  if (component.lateUpdate) lateUpdating.add(component);
  if (component.settleLayout) settling.add(component);
  callHook(component, 'onEnable');
}

export function switchOff(root: Node): void {
  const nodes = collect(root, []);
  for (const node of nodes) node._shown = false;
  for (const node of nodes) for (const component of node.components) if (!node._shown) disable(component);
}

export function disable(component: Component): void {
  if (!component._on) return;
  component._on = false;
  callHook(component, 'onDisable');
}

/** Destroys the node or component at the end of this frame, or of a later one if there is much to destroy. */
export function endLater(gone: Node | Component): void {
  dying.push(gone);
}

// ---- steps of a frame

/** Runs `start` of new components for `most` milliseconds. False if some are left for the next frame. */
export function startAll(most: number): boolean {
  hasStarted = starting.length > 0;
  if (!hasStarted) return true;
  const began = performance.now();
  let next = 0;
  while (next < starting.length && performance.now() - began < most) {
    const component = starting[next++]!;
    if (!component._on || component._started) continue;
    component._started = true;
    if (component.start) runMeasured('start', component, component.start, 0);
  }
  starting = starting.slice(next);
  return starting.length === 0;
}

export function updateAll(dt: number): void {
  updating.each((component) => {
    if (component._started) runMeasured('update', component, component.update!, dt);
  });
}

export function animateAll(dt: number): void {
  animating.each((component) => {
    if (component._started) animate(component, dt);
  });
}

function animate(component: Component, dt: number): void {
  try {
    component.stepAnimation!(dt);
  } catch (error) {
    report(error, `animation of ${component.constructor.name}`);
  }
}

export function lateUpdateAll(dt: number): void {
  lateUpdating.each((component) => {
    if (component._started) runMeasured('late', component, component.lateUpdate!, dt);
  });
}

function settle(component: Component): boolean {
  try {
    return component.settleLayout!();
  } catch (error) {
    report(error, `layout of ${component.constructor.name} on "${component.node.name}"`);
    return false;
  }
}

export function settleAll(): void {
  let changed = true;
  for (let pass = 0; changed && pass < MOST_PASSES; pass++) {
    changed = false;
    settling.each((component) => {
      if (settle(component)) changed = true;
    });
  }
}

/**
 * Destroys nodes for `most` milliseconds, and the rest in the next frames: they are no longer visible. In a busy frame,
 * nodes with an `endDelay` wait.
 */
export function endAll(isBusy: boolean, most: number): void {
  if (dying.length === 0 && ending.length === 0) return;
  const began = performance.now();
  const later: Node[] = [];
  do {
    const batch = dying;
    dying = [];
    for (const gone of batch)
      if (!('components' in gone)) endComponent(gone);
      else if (gone.endDelay > 0 && (hasStarted || isBusy)) later.push(gone);
      else lineUp(gone);
    let next = 0;
    while (next < ending.length && performance.now() - began < most) endNode(ending[next++]!);
    ending.splice(0, next);
  } while (dying.length > 0);
  for (const screen of later) screen.endDelay--;
  dying = later;
}

/** Children before parents. */
function lineUp(node: Node): void {
  for (const child of node.children) lineUp(child);
  ending.push(node);
}

function endNode(node: Node): void {
  node._invalidate();
  for (const component of node.components) endComponent(component);
  node._release();
}

function endComponent(component: Component): void {
  if (component._ended) return;
  component._ended = true;
  if (component._loaded) callHook(component, 'onDestroy');
  callHook(component, 'onRelease');
}
