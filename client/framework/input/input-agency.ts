import { InputBlock } from './input-block.ts';
import type { InputType } from './input-type.ts';

/** Says whether input of a kind may pass. Raise a count of its `block` to freeze input. */
export class InputAgency {
  readonly block = new InputBlock();

  input(type: InputType, group: number): boolean {
    return !this.block.isBlocked(type, group);
  }
}
