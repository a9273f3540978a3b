import { Asset, assets, type Route } from './assets/index.ts';
import type { Element, NodeElement } from './element.ts';

/** A tree of nodes to be made as often as it is needed. */
export class Prefab extends Asset {
  private made: NodeElement | null = null;

  constructor(private readonly describe: () => Element) {
    super();
  }

  /** Described once, when it is first needed: by then every module that it names has loaded. */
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

/** What a route names; whatever names it has loaded it. */
export const loaded = <T>(value: T | Route): T => (isRoute(value) ? (assets.get(value) as T) : value);
