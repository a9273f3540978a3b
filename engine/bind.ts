// Decorators that fill a component's fields with the nodes and components below it, found by name.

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

/** The bindings of a class and its base classes. */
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

/**
 * Binds the component of the nearest node below that has the field's name, or of the node at a path; `Node` binds the node.
 */
export function bind<T>(type: Class<T>, path?: string) {
  return <K extends string>(owner: { [P in K]: T }, field: K): void =>
    add(owner, { field, type, kind: 'one', paths: [path ?? field], optional: false });
}

/** Like `bind`, but may stay null. */
export function bindOptional<T>(type: Class<T>, path?: string) {
  return <K extends string>(owner: { [P in K]?: T | null }, field: K): void =>
    add(owner, { field, type, kind: 'one', paths: [path ?? field], optional: true });
}

/** Binds a list: from the children of the node with the field's name or at a path, or from the nodes at a list of paths. */
export function bindAll<T>(type: Class<T>, paths?: string | string[]) {
  return <K extends string>(owner: { [P in K]: T[] }, field: K): void =>
    Array.isArray(paths)
      ? add(owner, { field, type, kind: 'list', paths, optional: false })
      : add(owner, { field, type, kind: 'children', paths: [paths ?? field], optional: false });
}

/** Why a binding failed. If the node or component is only missing, an optional field stays null. */
class Gap {
  constructor(
    readonly reason: string,
    readonly missing = true,
  ) {}
}

/** The nodes below a node by name. For each name only those closest to the root count. */
class Names {
  private readonly nodes = new Map<string, Node[]>();

  constructor(root: Node) {
    for (let level = root.children; level.length > 0; level = level.flatMap((node) => node.children)) {
      const above = new Set(this.nodes.keys());
      for (const node of level) {
        if (above.has(node.name)) continue;
        const same = this.nodes.get(node.name);
        if (same) same.push(node);
        else this.nodes.set(node.name, [node]);
      }
    }
  }

  /** The path begins with the nearest node of its first name. */
  find(path: string): Node | Gap {
    const slash = path.indexOf('/');
    const near = this.nodes.get(slash < 0 ? path : path.slice(0, slash)) ?? [];
    if (near.length > 1) return new Gap(`${near.length} nodes "${path}" at the same depth`, false);
    const node = near[0] && slash >= 0 ? near[0].find(path.slice(slash + 1)) : near[0];
    return node ?? new Gap(`no node "${path}"`);
  }
}

/** The node itself where `Node` is asked for, otherwise its component. */
function partOf(node: Node | Gap, type: Class<unknown>): unknown {
  if (node instanceof Gap || node instanceof type) return node;
  return node.getComponent(type) ?? new Gap(`"${node.name}" has no ${type.name}`);
}

function partsFor({ kind, paths, type }: Binding, names: Names): unknown[] {
  if (kind !== 'children') return paths.map((path) => partOf(names.find(path), type));
  const parent = names.find(paths[0]!);
  return parent instanceof Gap ? [parent] : parent.children.map((child) => partOf(child, type));
}

/** Fills the bound fields and returns an error text for each that failed. */
export function bindFields(component: Component): string[] {
  const bindings = bindingsOf(Object.getPrototypeOf(component));
  if (bindings.length === 0) return [];
  const names = new Names(component.node);
  const gaps: string[] = [];
  for (const binding of bindings) {
    const parts = partsFor(binding, names).map((part) => {
      if (!(part instanceof Gap)) return part;
      if (!part.missing || !binding.optional)
        gaps.push(`${component.constructor.name}.${binding.field}: ${part.reason}`);
      return null;
    });
    (component as unknown as Record<string, unknown>)[binding.field] = binding.kind === 'one' ? parts[0] : parts;
  }
  return gaps;
}

/** In a prefab, the reference to a node or component. It is resolved when the tree is made. */
export class Pointer {
  constructor(
    private readonly path: string,
    private readonly type: Class<unknown> | null,
  ) {}

  from(root: Node): unknown {
    const node = new Names(root).find(this.path);
    const part = this.type ? partOf(node, this.type) : node;
    if (part instanceof Gap) throw new Error(`below "${root.name}": ${part.reason}`);
    return part;
  }
}

/** For attributes in prefabs: refers to the node of that name or path below the component's node, or to its component. */
export function below(path: string): Node;
export function below<T>(path: string, type: Class<T>): T;
export function below(path: string, type: Class<unknown> | null = null): unknown {
  return new Pointer(path, type);
}

/** Throws one error that lists all failed bindings. */
export function failOnGaps(tree: string, gaps: readonly string[]): void {
  if (gaps.length > 0) throw new Error(`"${tree}" lacks what its classes bind:\n  ${gaps.join('\n  ')}`);
}
