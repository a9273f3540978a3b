import { Asset, assets, type Route } from './assets/index.ts';
import type { Element, NodeElement } from './element.ts';

/** The description of a tree of nodes. `instantiate` makes the tree. */
export class Prefab extends Asset {
  private made: NodeElement | null = null;

  constructor(private readonly describe: () => Element) {
    super();
  }

  /** Built on first use, when all modules that it refers to have loaded. */
  get root(): NodeElement {
    this.made ??= this.describe() as NodeElement;
    if (this.made.kind !== 'node') throw new Error(`prefab "${this.name}" must be one node`);
    return this.made;
  }

  override routes(): Route[] {
    const found = new Set<Route>();
    const search = (value: unknown): void => {
      if (isRoute(value)) found.add(value);
      else if (value instanceof Asset) for (const route of value.routes()) found.add(route);
      else if (Array.isArray(value)) value.forEach(search);
    };
    const walk = (element: NodeElement): void => {
      for (const component of element.components) Object.values(component.fields).forEach(search);
      element.children.forEach(walk);
    };
    walk(this.root);
    return [...found];
  }
}

export const prefab = (describe: () => Element): Prefab => new Prefab(describe);

export function isRoute(value: unknown): value is Route {
  if (typeof value !== 'object' || value === null || value instanceof Asset) return false;
  const { bundle, path } = value as Route;
  return typeof bundle === 'string' && typeof path === 'string';
}

/** Replaces a route by its asset, which is loaded already. */
export const loaded = <T>(value: T | Route): T => (isRoute(value) ? (assets.get(value) as T) : value);
