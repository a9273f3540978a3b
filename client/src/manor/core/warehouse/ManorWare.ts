import { val } from '#client/framework/reactive/react-index.ts';

/** How many of an item the player owns. */
export class ManorWare {
  @val count = 0;

  constructor(
    public id = 10001,
    count = 0,
  ) {
    this.count = count;
  }
}
