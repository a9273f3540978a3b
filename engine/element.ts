// The elements that the tags of a prefab module create. `instantiate` makes nodes of them.

import type { Asset, Route } from './assets/asset.ts';
import { Component } from './component.ts';
import type { Node } from './node.ts';

/** A node, a component or a group of them. */
export interface Element {
  readonly kind: 'node' | 'component' | 'group';
}

export interface NodeElement extends Element {
  readonly kind: 'node';
  readonly fields: Fields;
  readonly components: readonly ComponentElement[];
  readonly children: readonly NodeElement[];
}

export interface ComponentElement extends Element {
  readonly kind: 'component';
  readonly type: new () => Component;
  readonly fields: Fields;
}

interface GroupElement extends Element {
  readonly kind: 'group';
  readonly members: readonly Element[];
}

/** Attributes by name. Undefined ones count as missing. */
export type Fields = Readonly<Record<string, unknown>>;

/** What may stand between tags. Empty values are ignored. */
export type Child = Element | readonly Child[] | null | undefined | false;

type Settable =
  | 'name'
  | 'tag'
  | 'active'
  | 'x'
  | 'y'
  | 'scale'
  | 'scaleX'
  | 'scaleY'
  | 'angle'
  | 'anchorX'
  | 'anchorY'
  | 'opacity'
  | 'color'
  | 'zIndex'
  | 'swallowTouches'
  | 'cameraLayer';

export type NodeAttributes = Partial<Pick<Node, Settable>> & { w?: number; h?: number; children?: Child };

/** Attributes of an asset type also accept a route. */
type Given<V> = V extends Asset
  ? V | Route
  : V extends Component | Node | Function
    ? V
    : V extends readonly (infer E)[]
      ? readonly Given<E>[]
      : V;

/** The public fields of a component class. */
export type ComponentAttributes<T> = { [K in Exclude<keyof T, keyof Component>]?: Given<T[K]> } & {
  enabled?: boolean;
};

export const isComponentClass = (type: unknown): type is new () => Component =>
  typeof type === 'function' && type.prototype instanceof Component;

export function nodeElement({ w, h, children, ...fields }: NodeAttributes): NodeElement {
  const members = flatten(children);
  const box = { ...(w !== undefined && { width: w }), ...(h !== undefined && { height: h }) };
  return {
    kind: 'node',
    fields: { ...box, ...fields },
    components: members.filter((member) => member.kind === 'component') as ComponentElement[],
    children: members.filter((member) => member.kind === 'node') as NodeElement[],
  };
}

export const componentElement = (type: new () => Component, attributes: object): ComponentElement => ({
  kind: 'component',
  type,
  fields: attributes as Fields,
});

export const groupElement = (children: Child): GroupElement => ({ kind: 'group', members: flatten(children) });

function flatten(child: Child): Element[] {
  if (!child) return [];
  if (Array.isArray(child)) return child.flatMap(flatten);
  const element = child as Element;
  return element.kind === 'group' ? [...(element as GroupElement).members] : [element];
}
