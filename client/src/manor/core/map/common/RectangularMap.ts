/** A sparse grid: one value per cell. */
export class RectangularMap<T> {
  /** m → n → value, in the order of insertion. */
  readonly map = new Map<number, Map<number, T>>();

  set(m: number, n: number, value: T): void {
    let row = this.map.get(m);
    if (!row) this.map.set(m, (row = new Map()));
    row.set(n, value);
  }

  get(m: number, n: number): T | undefined {
    return this.map.get(m)?.get(n);
  }

  has(m: number, n: number): boolean {
    return this.map.get(m)?.has(n) ?? false;
  }

  delete(m: number, n: number): void {
    const row = this.map.get(m);
    row?.delete(n);
    if (row?.size === 0) this.map.delete(m);
  }

  clear(): void {
    this.map.clear();
  }
}
