import type { Component } from './component.ts';

/**
 * Enabled components in the order of enabling. Who is disabled falls out at the next round. A `Set` would do, but each
 * time one grows or shrinks it leaves a table behind that keeps closed screens in memory until the next full collection.
 */
export class Roll {
  private readonly items: Component[] = [];
  /** For each item the turn of being enabled that put it here. */
  private readonly turns: number[] = [];

  add(component: Component): void {
    this.items.push(component);
    this.turns.push(component._turn);
  }

  /** Who joins meanwhile waits for the next round. */
  each(visit: (component: Component) => void): void {
    const { items, turns } = this;
    let kept = 0;
    for (let i = 0; i < items.length; i++) {
      if (!this.isOn(i)) continue;
      items[kept] = items[i]!;
      turns[kept++] = turns[i]!;
    }
    // To set a length takes long, also the same one.
    if (kept < items.length) items.length = turns.length = kept;
    for (let i = 0; i < kept; i++) if (this.isOn(i)) visit(items[i]!);
  }

  private isOn(i: number): boolean {
    const component = this.items[i]!;
    return component._on && component._turn === this.turns[i];
  }
}
