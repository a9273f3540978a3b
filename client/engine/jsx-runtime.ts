// The compiler turns the tags of prefab modules into calls of these functions.
import type { Component } from './component.ts';
import type { Element } from './contract.ts';
import type { Node } from './node.ts';
import type { Class } from './values.ts';

export declare function jsx(type: unknown, props: Record<string, unknown>, key?: string): Element;
export { jsx as jsxs };
export declare function Fragment(props: { children?: unknown }): Element;

export declare namespace JSX {
  type Element = import('./contract.ts').Element;
  type ElementType = 'node' | ((props: never) => Element) | Class<Component>;
  interface IntrinsicElements {
    node: Partial<Omit<Node, 'children' | 'parent'>> & { w?: number; h?: number; children?: unknown };
  }
}
