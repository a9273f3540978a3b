/** Milliseconds in which a player who heard that nothing came tries once more. */
const TRIES_AGAIN = 180_000;

/**
 * The last order without an answer. Nobody knows whether the server has granted it, so whoever orders the same next means
 * that one: under its old number it is granted and paid once. After anything else it is an order of its own.
 */
export class LastOrder<Id> {
  private open: { order: string; id: Id; until: number } | null = null;

  /** The number of the order that goes on, or a new one. */
  idOf(order: string, fresh: () => Id): Id {
    const { open } = this;
    this.open = null;
    return open?.order === order && Date.now() < open.until ? open.id : fresh();
  }

  /** Nothing came. */
  leave(order: string, id: Id): void {
    this.open = { order, id, until: Date.now() + TRIES_AGAIN };
  }

  /** Its answer came after all. */
  close(id: Id): void {
    if (this.open?.id === id) this.open = null;
  }
}
