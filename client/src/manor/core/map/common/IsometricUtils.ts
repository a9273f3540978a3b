// Coordinates of the farm's map. A step along m goes half a tile right and down, a step along n half a tile left and down.
// The upper corner of cell (0, 0) is the map's origin.

import type { Size, Vec2 } from '#engine';

/** A cell, or a point between cells. */
export class IsoVec {
  constructor(
    public m = 0,
    public n = 0,
  ) {}

  toBitvec(): number {
    return toBitvec(this.m, this.n);
  }

  equals(other: IsoVec): boolean {
    return this.m === other.m && this.n === other.n;
  }
}

/** A rectangle of cells; both corners are included. */
export class IsoRect {
  mMin = 0;
  mMax = 0;
  nMin = 0;
  nMax = 0;

  /** Along m. */
  get width(): number {
    return this.mMax - this.mMin + 1;
  }
  /** Along n. */
  get height(): number {
    return this.nMax - this.nMin + 1;
  }

  get center(): IsoVec {
    return new IsoVec(this.mMin + this.width / 2, this.nMin + this.height / 2);
  }
  set center({ m, n }: IsoVec) {
    const { width, height } = this;
    this.fromVec(m - width / 2, n - height / 2, m + width / 2 - 1, n + height / 2 - 1);
  }

  intersects(other: IsoRect): boolean {
    return !(this.mMax < other.mMin || other.mMax < this.mMin || this.nMax < other.nMin || other.nMax < this.nMin);
  }

  contains({ m, n }: IsoVec): boolean {
    return this.mMin <= m && m <= this.mMax && this.nMin <= n && n <= this.nMax;
  }

  fromSize({ m, n }: IsoVec, { width, height }: Size): this {
    return this.fromVec(m, n, m + width - 1, n + height - 1);
  }

  fromVec(mMin: number, nMin: number, mMax: number, nMax: number): this {
    this.mMin = mMin;
    this.nMin = nMin;
    this.mMax = mMax;
    this.nMax = nMax;
    return this;
  }

  /** All cells, by m and then by n. */
  *cells(): Generator<IsoVec> {
    for (let m = this.mMin; m <= this.mMax; m++) for (let n = this.nMin; n <= this.nMax; n++) yield new IsoVec(m, n);
  }
}

const toBitvec = (m: number, n: number): number => (m << 16) + n;

/** Functions on cells and rectangles. Frequent callers pass the result object in to avoid allocations. */
export const iso = {
  v2: (m = 0, n = 0): IsoVec => new IsoVec(m, n),
  rect: (): IsoRect => new IsoRect(),

  /** Packs a cell into one number. */
  toBitvec,
  /** @outside */
  toVec(key: number, out = new IsoVec()): IsoVec {
    out.m = key >>> 16;
    out.n = key & 0xffff;
    return out;
  },

  /** The cell that contains a point of the map. */
  toIsoSpace({ x, y }: Vec2, { width, height }: Size, out = new IsoVec()): IsoVec {
    out.m = Math.floor(x / width - y / height);
    out.n = Math.floor(-(x / width + y / height));
    return out;
  },
  toMapSpace({ m, n }: IsoVec, { width, height }: Size, out: Vec2 = { x: 0, y: 0 }): Vec2 {
    out.x = ((m - n) * width) / 2;
    out.y = (-(m + n) * height) / 2;
    return out;
  },

  /** Compares only the upper corner; the sizes may differ. */
  eql: (a: IsoRect, b: IsoRect): boolean => a.mMin === b.mMin && a.nMin === b.nMin,
};
