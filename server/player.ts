import type { Family, MessageFields, MessageName } from '#protocol/messages.ts';
import type { Section } from './accounts.ts';
import { answering, say, type Outgoing } from './messages.ts';
import type { GameServer } from './server.ts';

/** A player with an account, online or not. There is one object per player while the server runs. */
export class Player {
  /** When the player's client last sent something, in milliseconds since 1970. */
  heardAt = 0;
  /** The IP address of the last connection, if it came over a network. */
  from: string | undefined;
  /** The id of the last numbered push; null while pushes have no id. */
  private number: number | null = null;

  constructor(
    readonly server: GameServer,
    readonly uid: number,
  ) {}

  get online(): boolean {
    return this.server.connectionOf(this.uid) !== undefined;
  }

  /** A section of the account, to read and to change. Works only inside `server.run`; every handler runs in it. */
  data<S extends Section>(section: S): AccountSections[S] {
    return this.server.accounts.section(this.uid, section);
  }

  /** Sends a message once the running unit of work is on disk. A player who is offline misses it. */
  push<F extends Family, N extends MessageName<F>>(family: F, name: N, fields: MessageFields<F, N>): void {
    this.send(say(family, name, fields));
  }

  send(message: Outgoing): void {
    this.server.post(this.uid, this.number === null ? message : answering(--this.number, message));
  }

  /**
   * Numbers the pushes that `work` sends, counting down from `number`. When they are repeated after a reconnect, the client
   * drops those that it has already received.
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
