import type { InputType } from './input-type.ts';

/**
 * Counts the blocks on all input, on one kind of input and on one group. A counter below 0 needs as many blocks more before
 * it blocks again.
 */
export class InputBlock {
  blockAnyInput = 0;
  readonly blockTypes = new Map<InputType, number>();
  readonly blockGroups = new Map<number, number>();

  isBlocked(type: InputType, group: number): boolean {
    return this.blockAnyInput > 0 || (this.blockTypes.get(type) ?? 0) > 0 || (this.blockGroups.get(group) ?? 0) > 0;
  }

  /** @outside */
  addType(type: InputType): void {
    this.blockTypes.set(type, (this.blockTypes.get(type) ?? 0) + 1);
  }

  /** @outside */
  deleteType(type: InputType): void {
    this.lower(this.blockTypes, type);
  }

  /** @outside */
  addGroup(group: number): void {
    this.blockGroups.set(group, (this.blockGroups.get(group) ?? 0) + 1);
  }

  /** @outside */
  deleteGroup(group: number): void {
    this.lower(this.blockGroups, group);
  }

  /** @outside */
  addAny(): void {
    this.blockAnyInput++;
  }

  /** @outside */
  deleteAny(): void {
    this.blockAnyInput--;
  }

  clearType(): void {
    this.blockTypes.clear();
  }

  clearGroup(): void {
    this.blockGroups.clear();
  }

  clearAny(): void {
    this.blockAnyInput = 0;
  }

  clear(): void {
    this.clearType();
    this.clearGroup();
    this.clearAny();
  }

  private lower(counts: Map<number, number>, key: number): void {
    const count = counts.get(key);
    if (count !== undefined) counts.set(key, count - 1);
  }
}
