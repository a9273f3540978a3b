import { InputBlock } from './input-block.ts';
import type { InputType } from './input-type.ts';

/** Decides whether input is allowed. To block input, add to a counter of `block`. */
export class InputAgency {
  readonly block = new InputBlock();

  input(type: InputType, group: number): boolean {
    return !this.block.isBlocked(type, group);
  }
}
