// A simulated player whose gains and losses are recorded by source.

import type { Family, Message, MessageFields, MessageName, RequestName } from '#protocol/messages.ts';
import type { SteppedClock } from '../../server/clock.ts';
import { Guest } from '../../server/guest.ts';
import type { Money } from '../../server/purse.ts';
import type { GameServer } from '../../server/server.ts';

/** Milliseconds between two taps, and between two heartbeats. */
const TAP_MS = 300;
const HEARTBEAT_MS = 60_000;

const ITEMS: Partial<Record<Money, number>> = { beans: 50, coupons: 2, diamonds: 5, bloodCoins: 119 };

/** Marks purchases among the sources. */
export const BOUGHT = 'bought: ';

export interface Flow {
  gained: number;
  lost: number;
}

export class Life extends Guest {
  /** Source → item → amounts. */
  readonly flows = new Map<string, Map<number, Flow>>();
  /** Time cards that start when they are granted. */
  readonly cards = new Set<number>();
  /** Product → yuan paid. */
  readonly paid = new Map<string, number>();
  private source = 'arrival';
  private lastBeat = 0;

  constructor(
    server: GameServer,
    account: string,
    private readonly clock: SteppedClock,
  ) {
    super(server, account);
    server.happened.on('money', ({ uid }, { money, before, after }) => {
      const item = ITEMS[money];
      if (uid === this.uid && item) this.note(item, after - before);
    });
    server.happened.on('moved', ({ uid }, { id, by }) => {
      if (uid === this.uid) this.note(id, by);
    });
    // Rewards of a hand other than beans arrive after it was counted.
    server.happened.on('played', ({ uid }) => {
      if (uid === this.uid) this.source = 'titles and mails after a hand';
    });
  }

  private note(item: number, by: number): void {
    const items = this.flows.get(this.source) ?? new Map<number, Flow>();
    const flow = items.get(item) ?? { gained: 0, lost: 0 };
    if (by > 0) flow.gained += by;
    else flow.lost -= by;
    this.flows.set(this.source, items.set(item, flow));
  }

  /** Records all gains and losses during `work` under this source. */
  as<T>(source: string, work: () => T): T {
    const before = this.source;
    this.source = source;
    try {
      return work();
    } finally {
      this.source = before;
    }
  }

  pass(ms: number): void {
    for (let left = ms; left > 0; left -= HEARTBEAT_MS) {
      this.clock.advance(Math.min(left, HEARTBEAT_MS));
      if (this.clock.now() - this.lastBeat < HEARTBEAT_MS) continue;
      this.lastBeat = this.clock.now();
      this.send('qecom', 'C2S_SysHeartBeat', {});
    }
  }

  /** Sends a request like a tap on its button, and returns the reply. */
  ask<F extends Family, N extends RequestName<F>, A extends MessageName<F>>(
    family: F,
    name: N,
    fields: MessageFields<F, N>,
    reply: A,
  ): Message<F, A> | undefined {
    this.pass(TAP_MS);
    this.forget();
    this.send(family, name, fields);
    return this.last(family, reply);
  }

  /** Buys the product with this order number. False if it is not for sale now. */
  buy(goods: number): boolean {
    const made = this.order('payorder', goods);
    if (!made.data) return false;
    const { sn, amount, goodsName } = made.data;
    this.paid.set(goodsName, (this.paid.get(goodsName) ?? 0) + amount);
    return this.as(`${BOUGHT}${goodsName}`, () => this.order('getorderStatus', sn)).status === 2;
  }

  /** A copy of the player's data, as the screens show it. */
  look<S extends keyof AccountSections>(section: S): AccountSections[S] {
    return this.server.run(() => structuredClone(this.player.data(section)));
  }
}
