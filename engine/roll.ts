import type { Component } from './component.ts';

/**
 * The enabled components, in the order in which they were enabled. Disabled ones are removed at the next `each`. This is no
 * `Set`, because a `Set` that grows or shrinks keeps references to closed screens until the next full garbage collection.
 */
export class Roll {
  private readonly items: Component[] = [];
  /** For each item its `_turn` when it was added. */
  private readonly turns: number[] = [];

  add(component: Component): void {
    this.items.push(component);
    this.turns.push(component._turn);
  }

  /** Components that are added meanwhile wait for the next call. */
  each(visit: (component: Component) => void): void {
    const { items, turns } = this;
    let kept = 0;
    for (let i = 0; i < items.length; i++) {
      if (!this.isOn(i)) continue;
      items[kept] = items[i]!;
      turns[kept++] = turns[i]!;
    }
    // Setting the length is slow, even if it doesn't change.
    if (kept < items.length) items.length = turns.length = kept;
    for (let i = 0; i < kept; i++) if (this.isOn(i)) visit(items[i]!);
  }

  private isOn(i: number): boolean {
    const component = this.items[i]!;
    return component._on && component._turn === this.turns[i];
  }
}
