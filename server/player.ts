import type { Family, MessageFields, MessageName } from '#protocol/messages.ts';
import type { Section } from './accounts.ts';
import { answering, say, type Outgoing } from './messages.ts';
import type { GameServer } from './server.ts';

/** A player with an account, at the server or away. There is one object for each, as long as the server runs. */
export class Player {
  /** When his client last said something, in milliseconds since 1970. */
  heardAt = 0;
  /** From which address he has come last, over a network. */
  from: string | undefined;
  /** Of the last message that got one. Null: they get none. */
  private number: number | null = null;

  constructor(
    readonly server: GameServer,
    readonly uid: number,
  ) {}

  get online(): boolean {
    return this.server.connectionOf(this.uid) !== undefined;
  }

  /** A part of the account, to read and to change. Open inside `server.run`, which every handler is. */
  data<S extends Section>(section: S): AccountSections[S] {
    return this.server.accounts.section(this.uid, section);
  }

  /** Sends a message once the running unit of work is on disk. Who is away misses it. */
  push<F extends Family, N extends MessageName<F>>(family: F, name: N, fields: MessageFields<F, N>): void {
    this.send(say(family, name, fields));
  }

  send(message: Outgoing): void {
    this.server.post(this.uid, this.number === null ? message : answering(--this.number, message));
  }

  /**
   * What this work tells the player may be told again, if it was lost. A page that has heard it knows it by its numbers,
   * which fall from this one on.
   */
  numberFrom(number: number, work: () => void): void {
    this.number = number;
    try {
      work();
    } finally {
      this.number = null;
    }
  }
}
