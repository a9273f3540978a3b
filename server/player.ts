import type { Family, MessageFields, MessageName } from '../client/protocol/messages.ts';
import type { Section } from './accounts.ts';
import { answering, say, type Outgoing } from './messages.ts';
import type { GameServer } from './server.ts';

/** A player with an account, at the server or away. There is one object for each, as long as the server runs. */
export class Player {
  /** When his client last said something, in milliseconds since 1970. */
  heardAt = 0;
  /** From which address he has come last, over a network. */
  from: string | undefined;
  private notes: Outgoing[] | null = null;
  /** Of the last message among them. */
  private number = 0;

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
    const sent = this.notes ? answering(--this.number, message) : message;
    this.notes?.push(sent);
    this.server.post(this.uid, sent);
  }

  /**
   * Everything that this work tells the player, to be told again if it may be lost. A page that has heard it knows it by
   * its numbers, which fall from this one on.
   */
  noteDown(number: number, work: () => void): Outgoing[] {
    this.number = number;
    const notes: Outgoing[] = (this.notes = []);
    try {
      work();
    } finally {
      this.notes = null;
    }
    return notes;
  }
}
