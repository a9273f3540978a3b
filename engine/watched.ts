interface Watching {
  /** Runs when a watched field has changed. The component itself calls it in `onAttached`. */
  refresh(): void;
}

/** A decorator: setting the field to a new value calls `refresh`, once the component is attached. */
export function watched(owner: Watching, field: string): void {
  const key = `_${field}`;
  Object.defineProperty(owner, field, {
    get(this: Record<string, unknown>) {
      return this[key];
    },
    set(this: Watching & Record<string, unknown>, value: unknown) {
      if (this[key] === value) return;
      this[key] = value;
      if (this.node) this.refresh();
    },
    enumerable: true,
    configurable: true,
  });
}
