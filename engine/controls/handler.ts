import type { Component } from '../component.ts';
import { report } from '../errors.ts';

/** The method that a control calls when the player uses it, with the control and `data`. */
export interface Handler {
  method: string;
  data?: string;
  /** By default the nearest component with such a method, on the control's node or a parent. */
  owner?: object | null;
}

export function callHandler(source: Component, handler: Handler | null, argument: unknown = source): void {
  if (!handler) return;
  const where = `handler of "${source.node.name}"`;
  const call = methodOf(source, handler);
  if (!call) return report(new Error(`nobody above has the method ${handler.method}`), where);
  try {
    call(argument, handler.data);
  } catch (error) {
    report(error, where);
  }
}

/** The handler's method, bound to its owner; null if there is none. */
export function methodOf(source: Component, { method, owner }: Handler): ((...words: unknown[]) => unknown) | null {
  const holder = (owner ?? ownerOf(source, method)) as Record<string, unknown> | null;
  const call = holder?.[method];
  return typeof call === 'function' ? (call.bind(holder) as (...words: unknown[]) => unknown) : null;
}

function ownerOf(source: Component, method: string): Component | null {
  for (let node: typeof source.node | null = source.node; node; node = node.parent) {
    const owner = node.components.find((component) => component !== source && method in component);
    if (owner) return owner;
  }
  return null;
}
