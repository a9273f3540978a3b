// The compiler turns the tags of prefab modules into calls of these functions.

import type { Component } from './component.ts';
import { componentElement, groupElement, isComponentClass, nodeElement } from './element.ts';
import type { Child, ComponentAttributes, Element, NodeAttributes } from './element.ts';
import type { Class } from './values.ts';

/**
 * `node` makes a node, a class a component of the surrounding node; a function returns a tree, like the pieces of the kit.
 */
export function jsx(type: 'node' | Class<Component> | ((props: object) => Element), props: object): Element {
  if (type === 'node') return nodeElement(props);
  if (isComponentClass(type)) return componentElement(type, props);
  return (type as (props: object) => Element)(props);
}
export { jsx as jsxs };

/** @outside */
export const Fragment = (props: { children?: Child }): Element => groupElement(props.children);

export declare namespace JSX {
  type Element = import('./element.ts').Element;
  type ElementType = 'node' | ((props: never) => Element) | (new () => Component);
  interface ElementChildrenAttribute {
    children: unknown;
  }
  interface ElementAttributesProperty {}
  type LibraryManagedAttributes<C, P> = C extends new () => infer T ? ComponentAttributes<T> : P;
  interface IntrinsicElements {
    node: NodeAttributes;
  }
}
