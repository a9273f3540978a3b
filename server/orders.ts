// Things sold for yuan. No real money moves: an order counts as paid when the client reports it, and is delivered once.

import type { Player } from './player.ts';
import type { Refusal } from './web.ts';

export interface Sale {
  /** The product's name in the payment dialog, such as 60钻石. */
  name?: string | ((player: Player) => string);
  /** Yuan. */
  price: number;
  /**
   * For a number that stands for changing offers: which one is on sale now. The offer may change before the payment arrives.
   */
  subject?(player: Player): number;
  /** Why the player can't buy this now. `day`: when the order was made; the payment may be reported after midnight. */
  refusal?(player: Player, day?: number, subject?: number): Refusal | undefined;
  /** Grants the goods, in the same transaction that marks the order as delivered. */
  deliver(player: Player, day?: number, subject?: number): void;
}

export const nameOf = ({ name = '' }: Sale, player: Player): string => (typeof name === 'string' ? name : name(player));

export class Catalogue {
  private readonly sales = new Map<number, Sale>();

  /** Registers a sale under the number that orders use. */
  add(id: number, sale: Sale): void {
    if (this.sales.has(id)) throw new Error(`two sales have the number ${id}`);
    this.sales.set(id, sale);
  }

  get(id: number): Sale | undefined {
    return this.sales.get(id);
  }
}
