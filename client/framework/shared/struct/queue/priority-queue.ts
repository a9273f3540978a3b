import { arrayUtils } from '../../array-utils.ts';

/** A queue with whole-number priorities from 0; the highest comes first. */
export class PriorityQueue<T> {
  private readonly queue: T[][] = [];
  /** The highest priority that has a value, or 0. */
  cur_max_priority = 0;

  constructor(maxPriority = 0) {
    this.setMaxPriority(maxPriority);
  }

  get max_priority(): number {
    return this.queue.length - 1;
  }

  setCurMaxPriority(priority: number): void {
    this.cur_max_priority = Math.max(this.cur_max_priority, priority);
  }

  checkCurMaxPriority(): void {
    const highest = this.queue.findLastIndex((bucket) => bucket.length > 0);
    this.cur_max_priority = Math.max(0, highest);
  }

  setMaxPriority(priority: number): void {
    while (this.max_priority < priority) this.queue.push([]);
  }

  getPriorityArr(): T[] {
    return this.queue[this.cur_max_priority]!;
  }

  push(value: T, priority = 0): void {
    this.setMaxPriority(priority);
    this.queue[priority]!.push(value);
    this.setCurMaxPriority(priority);
  }

  /** Removes and returns the newest value of the highest priority. */
  pop(): T | undefined {
    const value = this.getPriorityArr().pop();
    this.checkCurMaxPriority();
    return value;
  }

  last(): T | null {
    return this.getPriorityArr().at(-1) ?? null;
  }

  /** Removes and returns the oldest value of the highest priority. */
  unshift(): T | undefined {
    const value = this.getPriorityArr().shift();
    this.checkCurMaxPriority();
    return value;
  }

  first(): T | null {
    return this.getPriorityArr()[0] ?? null;
  }

  remove(value: T, priority?: number): void {
    const buckets = priority === undefined ? this.queue : [this.queue[priority] ?? []];
    const bucket = buckets.find((each) => each.includes(value));
    if (bucket) arrayUtils.fastRemoveAt(bucket, bucket.indexOf(value));
    this.checkCurMaxPriority();
  }

  clear(): void {
    for (const bucket of this.queue) bucket.length = 0;
    this.cur_max_priority = 0;
  }
}
