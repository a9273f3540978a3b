// Things that are sold for yuan. No money moves here: an order is paid as soon as the client says so, once.

import type { Player } from './player.ts';
import type { Refusal } from './web.ts';

export interface Sale {
  /** What the player is asked to pay for: 60钻石. */
  name?: string | ((player: Player) => string);
  /** Yuan. */
  price: number;
  /** Of several things that go by this number, the one that is offered now: the next may be offered before it is paid. */
  subject?(player: Player): number;
  /** Why this player may not buy it. `day`: of the order; the word that it is paid may come after midnight. */
  refusal?(player: Player, day?: number, subject?: number): Refusal | undefined;
  /** Hands the goods out: one unit of work with the end of the order. */
  deliver(player: Player, day?: number, subject?: number): void;
}

export const nameOf = ({ name = '' }: Sale, player: Player): string => (typeof name === 'string' ? name : name(player));

export class Catalogue {
  private readonly sales = new Map<number, Sale>();

  /** Offers goods under the number that orders name them by. */
  add(id: number, sale: Sale): void {
    if (this.sales.has(id)) throw new Error(`two sales have the number ${id}`);
    this.sales.set(id, sale);
  }

  get(id: number): Sale | undefined {
    return this.sales.get(id);
  }
}
