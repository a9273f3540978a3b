import { val } from '#client/framework/reactive/react-index.ts';

/** An item and how many of it the player owns. */
export class ManorWare {
  @val count = 0;

  constructor(
    public id = 10001,
    count = 0,
  ) {
    this.count = count;
  }
}
