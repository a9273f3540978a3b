import { report } from '../errors.ts';
import type { Component } from '../component.ts';

/** A method that answers what the player does to a control. It gets the control and `data`. */
export interface Handler {
  method: string;
  data?: string;
  /** By default the nearest component, on the control's node or above, that has the method. */
  owner?: object | null;
}

export function callHandler(source: Component, handler: Handler | null, argument: unknown = source): void {
  if (!handler) return;
  const { method, data } = handler;
  const owner = (handler.owner ?? ownerOf(source, method)) as Record<string, unknown> | null;
  const call = owner?.[method];
  const where = `handler of "${source.node.name}"`;
  if (typeof call !== 'function') return report(new Error(`nobody above has the method ${method}`), where);
  try {
    call.call(owner, argument, data);
  } catch (error) {
    report(error, where);
  }
}

function ownerOf(source: Component, method: string): Component | null {
  for (let node: typeof source.node | null = source.node; node; node = node.parent) {
    const owner = node.components.find((component) => component !== source && method in component);
    if (owner) return owner;
  }
  return null;
}
