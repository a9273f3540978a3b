// Positions of a list's items, as distances from its start along the scroll direction.

export interface RowPlaces {
  /** Total length of all rows. */
  readonly length: number;
  start(index: number): number;
  /** The first item that a window shows, and the one after the last. */
  between(from: number, to: number): readonly [first: number, end: number];
}

/** Rows of equal size with `columns` items each. */
export class EvenRows implements RowPlaces {
  constructor(
    private readonly count: number,
    private readonly columns: number,
    private readonly size: number,
    private readonly gap: number,
  ) {}

  get length(): number {
    return Math.max(0, Math.ceil(this.count / this.columns) * (this.size + this.gap) - this.gap);
  }

  start(index: number): number {
    return Math.floor(index / this.columns) * (this.size + this.gap);
  }

  between(from: number, to: number): [number, number] {
    const step = this.size + this.gap;
    const first = Math.max(0, Math.floor((from + this.gap) / step)) * this.columns;
    const end = Math.max(0, Math.ceil(to / step)) * this.columns;
    return [Math.min(first, this.count), Math.min(end, this.count)];
  }
}

/** Rows of different sizes with one item each. */
export class MeasuredRows implements RowPlaces {
  private readonly starts: number[] = [];
  readonly length: number;

  constructor(
    private readonly sizes: readonly number[],
    gap: number,
  ) {
    let at = 0;
    for (const size of sizes) {
      this.starts.push(at);
      at += size + gap;
    }
    this.length = Math.max(0, at - gap);
  }

  start(index: number): number {
    return this.starts[index] ?? 0;
  }

  between(): [number, number] {
    return [0, this.sizes.length];
  }
}
