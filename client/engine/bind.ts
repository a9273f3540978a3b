// Fields of a component that point to nodes and components below it.
import type { Component } from './component.ts';
import type { Node } from './node.ts';
import type { Class } from './values.ts';

interface Binding {
  field: string;
  type: Class<unknown>;
  /** One path from the component's node, the children of a node, or a list of paths. */
  kind: 'one' | 'children' | 'list';
  paths: readonly string[];
  optional: boolean;
}

const own = new WeakMap<object, Binding[]>();
const all = new WeakMap<object, readonly Binding[]>();

function add(owner: object, binding: Binding): void {
  const list = own.get(owner);
  if (list) list.push(binding);
  else own.set(owner, [binding]);
}

/** Those of a class and of the classes that it extends; a field that it declares anew counts once. */
export function bindingsOf(proto: object | null): readonly Binding[] {
  if (!proto) return [];
  let found = all.get(proto);
  if (!found) {
    const mine = own.get(proto) ?? [];
    const above = bindingsOf(Object.getPrototypeOf(proto));
    found = [...above.filter(({ field }) => !mine.some((binding) => binding.field === field)), ...mine];
    all.set(proto, found);
  }
  return found;
}

/** The component of the nearest node below of the field's name, or at the given path; `Node` takes the node itself. */
export function bind<T>(type: Class<T>, path?: string) {
  return <K extends string>(owner: { [P in K]: T }, field: K): void =>
    add(owner, { field, type, kind: 'one', paths: [path ?? field], optional: false });
}

/** Like `bind`, but may stay null. */
export function bindOptional<T>(type: Class<T>, path?: string) {
  return <K extends string>(owner: { [P in K]?: T | null }, field: K): void =>
    add(owner, { field, type, kind: 'one', paths: [path ?? field], optional: true });
}

/** Those of the children, in order, of the node of the field's name or at the given path; or those at a list of paths. */
export function bindAll<T>(type: Class<T>, paths?: string | string[]) {
  return <K extends string>(owner: { [P in K]: T[] }, field: K): void =>
    Array.isArray(paths)
      ? add(owner, { field, type, kind: 'list', paths, optional: false })
      : add(owner, { field, type, kind: 'children', paths: [paths ?? field], optional: false });
}

/** Every name below a node, with the nodes that have it nearest to it. */
function namesBelow(root: Node): Map<string, Node[]> {
  const names = new Map<string, Node[]>();
  for (let level = root.children; level.length > 0; level = level.flatMap((node) => node.children)) {
    const fresh = new Map<string, Node[]>();
    for (const node of level) {
      if (names.has(node.name)) continue;
      const same = fresh.get(node.name);
      if (same) same.push(node);
      else fresh.set(node.name, [node]);
    }
    for (const [name, nodes] of fresh) names.set(name, nodes);
  }
  return names;
}

/** Fills the bound fields and answers what could not be filled. */
export function bindFields(component: Component): string[] {
  const bindings = bindingsOf(Object.getPrototypeOf(component));
  if (bindings.length === 0) return [];
  const names = namesBelow(component.node);
  const gaps: string[] = [];
  for (const { field, type, kind, paths, optional } of bindings) {
    const miss = (what: string): null => {
      gaps.push(`${component.constructor.name}.${field}: ${what}`);
      return null;
    };
    const nodeAt = (path: string): Node | null => {
      const slash = path.indexOf('/');
      const near = names.get(slash < 0 ? path : path.slice(0, slash)) ?? [];
      if (near.length > 1) return miss(`${near.length} nodes "${path}" at the same depth`);
      const node = near[0] && slash >= 0 ? near[0].find(path.slice(slash + 1)) : near[0];
      return node ?? (optional ? null : miss(`no node "${path}"`));
    };
    const partOf = (node: Node | null): unknown => {
      if (!node || node instanceof type) return node;
      return node.getComponent(type) ?? (optional ? null : miss(`"${node.name}" has no ${type.name}`));
    };
    const nodes = kind === 'children' ? (nodeAt(paths[0]!)?.children ?? []) : paths.map(nodeAt);
    const parts = nodes.map(partOf);
    (component as unknown as Record<string, unknown>)[field] = kind === 'one' ? parts[0] : parts;
  }
  return gaps;
}

/** One error for everything that a tree lacks. */
export function failOnGaps(tree: string, gaps: readonly string[]): void {
  if (gaps.length > 0) throw new Error(`"${tree}" lacks what its classes bind:\n  ${gaps.join('\n  ')}`);
}
