import { bitmaskUtils } from './utils-bitmask.ts';

export class Bitmask {
  constructor(public mask = 0) {}

  add(bits: number): this {
    return this.reset(bitmaskUtils.add(this.mask, bits));
  }

  remove(bits: number): this {
    return this.reset(bitmaskUtils.remove(this.mask, bits));
  }

  set(bits: number, on: boolean): this {
    return this.reset(bitmaskUtils.set(this.mask, bits, on));
  }

  has(bits: number): boolean {
    return bitmaskUtils.has(this.mask, bits);
  }

  any(bits: number): boolean {
    return bitmaskUtils.any(this.mask, bits);
  }

  reset(mask = 0): this {
    this.mask = mask;
    return this;
  }
}
