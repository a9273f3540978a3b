interface Watching {
  /** Answers a change. Also called by the component itself once it sits on its node. */
  refresh(): void;
}

/** A field whose change the component answers with `refresh`, once it sits on its node. */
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
