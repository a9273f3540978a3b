/** A sorted array. Among equal values, the last inserted comes first. */
export class PriorityArray<T> {
  readonly inarray: T[] = [];

  constructor(private readonly compare: (a: T, b: T) => number = () => 0) {}

  get length(): number {
    return this.inarray.length;
  }

  insert(value: T): void {
    const at = this.inarray.findIndex((other) => this.compare(other, value) >= 0);
    this.inarray.splice(at < 0 ? this.length : at, 0, value);
  }

  remove(value: T): void {
    this.removeAt(this.indexOf(value));
  }

  removeAt(index: number): void {
    if (index >= 0 && index < this.length) this.inarray.splice(index, 1);
  }

  shift(): T | undefined {
    return this.inarray.shift();
  }

  pop(): T | undefined {
    return this.inarray.pop();
  }

  /** The last value, or the first with `first`. */
  peek(first = false): T | undefined {
    return first ? this.inarray[0] : this.inarray.at(-1);
  }

  indexOf(value: T): number {
    return this.inarray.indexOf(value);
  }

  /** Sorts again, after the values have changed. */
  sort(): void {
    this.inarray.sort(this.compare);
  }

  clear(): void {
    this.inarray.length = 0;
  }
}
