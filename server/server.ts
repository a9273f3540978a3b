// The core of the game server. It runs each request's handler as one unit of work: one database transaction, whose replies
// and pushes are sent once it is on disk. If a handler throws, nothing is changed or sent. Retried claims are idempotent:
// their first reply is repeated.

import type { Link } from '#protocol/link.ts';
import type { Family, Message, MessageFields, MessageName, RequestName } from '#protocol/messages.ts';
import { Accounts, type Section } from './accounts.ts';
import { SteadyClock, wallClock, type Clock } from './clock.ts';
import { Connection } from './connection.ts';
import { AccountsDatabase } from './database.ts';
import { HappeningList } from './happenings.ts';
import { silentLog, type Log } from './log.ts';
import { answering, isRefusal, numberOf, refusalOf, say, SITE, type Outgoing, type Packet } from './messages.ts';
import { Catalogue } from './orders.ts';
import { Player } from './player.ts';
import { unforeseen } from './random.ts';
import { WebApi } from './web.ts';

/** Returns the reply, or nothing if it answers with pushes. */
type Handler = (player: Player, data: never) => Outgoing | void;
export type Handlers<F extends Family> = {
  [N in RequestName<F>]?: (player: Player, data: Message<F, N>) => Outgoing | void;
};

/**
 * Adds handlers, account sections and login messages to a server. Its own state is in its closure, so that tests can run
 * several servers.
 */
export type Module = (server: GameServer) => void;

export interface ServerOptions {
  clock?: Clock;
  database?: AccountsDatabase;
  log?: Log;
  /** Returns numbers from 0 up to 1, for shuffling, draws and names. */
  random?: () => number;
  /** Players on other machines can connect. */
  isShared?: boolean;
  /** Somebody delivers phone credit and parcels. Otherwise the shop doesn't offer them. */
  sendsGoods?: boolean;
}

declare global {
  interface AccountSections {
    /** The latest claims with their replies, to repeat them for retries; and the id of the last one that was dropped. */
    answers: { given: [id: number, frame: string, time?: number][]; forgotten: number };
  }
}

/** How many replies are kept for retries, and their total length in characters. */
const KEPT_REPLIES = 20;
const MAX_REPLIES_LENGTH = 100_000;
/**
 * More replies are kept while the client may still wait for them: one swipe can sow all fields at once. The second number is
 * in milliseconds.
 */
const [KEPT_WHILE_AWAITED, AWAITED_MS] = [60, 30_000];

/** Each start of the client numbers its requests in a range of its own, this long. */
const IDS_PER_START = 2 ** 20;
const runOf = (id: number): number => Math.floor(id / IDS_PER_START);

/** Messages sent after every login, in this order. The client starts the game on the last two. */
const GREETINGS = [
  'common S2C_DEFER_INFO',
  'common S2C_UNLOCK_INFO',
  'common S2C_CONFIG_PUSH',
  'dayActivity S2C_ACT_SWITCH_MSG',
  'dayActivity S2C_TDLZ_ACT_INFO',
  'activity S2C_ALL_ATY_INFO',
  'manage_hall_cmd S2C_MODULE_INFO',
  'common S2C_QUICK_ALL_INFO',
  'roomCard S2C_ROOM_INFO',
  'common S2C_END_COMMON_INFO',
  'common S2C_USE_SKIN',
  'common S2C_MANAGE_RED_TI',
  'manage_hall_cmd S2C_REDDOT_INFO',
  'common S2C_EMAIL_NOTICE',
  'common S2C_TASK_FINISH_TIPS',
  'dayActivity S2C_ACTIV_ALL_REDDOT_TIP',
  'common S2C_PHP_RECHARGE_INFO',
  'manage S2C_ITEMS_INFO',
  'nuvocom S2C_ROOM_ID',
  'common S2C_USER_INFO',
];

export class GameServer {
  readonly clock: SteadyClock;
  readonly log: Log;
  readonly random: () => number;
  readonly isShared: boolean;
  readonly sendsGoods: boolean;
  readonly accounts: Accounts;
  /** The web API. */
  readonly web = new WebApi(this);
  /** Events about players, for modules that count them. */
  readonly happened = new HappeningList();
  /** Things sold for yuan. */
  readonly catalogue = new Catalogue();
  /** Red point's number → whether it is lit at the login. */
  readonly redPoints = new Map<number, (player: Player) => boolean>();
  /** Each function lists the privileges that a player has now from one source. */
  readonly privileges: ((player: Player) => readonly number[])[] = [];
  /** The placeholder for the server's host name in the addresses of pictures. */
  readonly site = SITE;
  private readonly database: AccountsDatabase;
  private readonly players = new Map<number, Player>();
  private readonly online = new Map<number, Connection>();
  private readonly connections = new Set<Connection>();
  private readonly handlers = new Map<number, Handler>();
  private readonly greetings = new Map<string, (player: Player) => Outgoing>();
  private readonly openListeners: (() => void)[] = [];
  private readonly enterListeners: ((player: Player) => void)[] = [];
  private readonly leaveListeners: ((player: Player) => void)[] = [];
  /** Messages of the running unit of work, sent once it is on disk. */
  private outbox: (() => void)[] | null = null;
  private repairs: (() => void)[] = [];
  private closed = false;
  /** Cancels each pending timer. */
  private readonly waiting = new Set<() => void>();

  constructor({
    clock = wallClock,
    database = new AccountsDatabase(),
    log = silentLog,
    random = unforeseen,
    isShared = false,
    sendsGoods = false,
  }: ServerOptions) {
    this.clock = new SteadyClock(clock);
    this.log = log;
    this.random = random;
    this.isShared = isShared;
    this.sendsGoods = sendsGoods;
    this.database = database;
    this.accounts = new Accounts(database, this.clock);
    this.accounts.keep('answers', () => ({ given: [], forgotten: 0 }));
    this.accounts.keep('calls', () => ({ given: [] }));
  }

  /** Loads the accounts. Call it after all modules have joined. */
  open(): void {
    const { time, date } = this.database.last;
    this.clock.goOnFrom(time, Math.max(0, this.clock.machine.now() - date));
    this.accounts.load();
    for (const listener of this.openListeners) this.attempt('opening', listener);
  }

  /** Calls the listener when the accounts are loaded, before players can connect. */
  onOpen(listener: () => void): void {
    this.openListeners.push(listener);
  }

  /** Adds handlers for requests of a family. Each request has one handler, but modules can share a family. */
  on<F extends Family>(family: F, handlers: Handlers<F>): void {
    for (const [name, handler] of Object.entries(handlers)) {
      const cmd = numberOf(family, name);
      if (this.handlers.has(cmd)) throw new Error(`${family} ${name} has two handlers`);
      this.handlers.set(cmd, handler as Handler);
    }
  }

  /** Adds a section to every account. `initial` returns its content for a new account, which must be a record. */
  keep<S extends Section>(section: S, initial: (uid: number) => AccountSections[S]): void {
    this.accounts.keep(section, initial);
  }

  /** Sets the content of a message that is sent after every login. A later call for the same message replaces it. */
  greet<F extends Family, N extends MessageName<F>>(
    family: F,
    name: N,
    fields: (player: Player) => MessageFields<F, N>,
  ): void {
    const key = `${family} ${name}`;
    if (!GREETINGS.includes(key)) throw new Error(`${key} is missing in GREETINGS`);
    this.greetings.set(key, (player) => say(family, name, fields(player)));
  }

  /** Calls the listener after each login and its messages, for example to resume a running hand. */
  onEnter(listener: (player: Player) => void): void {
    this.enterListeners.push(listener);
  }

  /** Calls the listener after each login and, for players who are online, at midnight: for what starts over each day. */
  onDay(listener: (player: Player) => void): void {
    this.onEnter(listener);
    this.happened.on('newDay', listener);
  }

  /** Calls the listener when a player's connection is gone. The player may reconnect within seconds. */
  onLeave(listener: (player: Player) => void): void {
    this.leaveListeners.push(listener);
  }

  /** Runs one unit of work. Everything that touches an account needs one; `after` runs its work in one. */
  run<T>(work: () => T): T {
    if (this.outbox) return work();
    const outbox: (() => void)[] = (this.outbox = []);
    const repairs: (() => void)[] = (this.repairs = []);
    let result: T;
    try {
      result = this.accounts.run(work);
    } catch (error) {
      this.outbox = null;
      for (const repair of repairs) repair();
      throw error;
    } finally {
      this.outbox = null;
    }
    for (const tell of outbox) this.whenKept(tell);
    return result;
  }

  /** Registers a function that restores state outside the accounts if the running unit of work fails. */
  ifLost(repair: () => void): void {
    this.repairs.push(repair);
  }

  /** Calls `tell` once the running unit of work and all earlier ones are on disk. */
  whenKept(tell: () => void): void {
    if (this.outbox) return void this.outbox.push(tell);
    this.database.whenKept(() => {
      try {
        tell();
      } catch (error) {
        // The work is done and saved, so the caller must not see this error.
        this.log.error('a message could not be sent', error);
      }
    });
  }

  /** Runs a unit of work after `ms` milliseconds of game time. Returns a function that cancels it. */
  after(ms: number, work: () => void): () => void {
    const cancel = this.clock.after(ms, () => {
      this.waiting.delete(end);
      this.attempt('a timer', work);
    });
    const end = (): void => {
      this.waiting.delete(end);
      cancel();
    };
    if (this.closed) end();
    else this.waiting.add(end);
    return end;
  }

  /** The player of an account, online or not. */
  player(uid: number): Player {
    const player = this.players.get(uid) ?? new Player(this, uid);
    this.players.set(uid, player);
    return player;
  }

  /** The player with this session key; null if the key is wrong or has expired. */
  playerOfSession(uid: number, key: string | undefined): Player | null {
    if (!key || !this.accounts.has(uid)) return null;
    const player = this.player(uid);
    return this.run(() => player.data('session').key) === key ? player : null;
  }

  get playersOnline(): Player[] {
    return [...this.online.keys()].map((uid) => this.player(uid));
  }

  post(uid: number, message: Outgoing): void {
    const connection = this.online.get(uid);
    if (connection) this.whenKept(() => connection.send(message));
  }

  answer(player: Player, name: string, packet: Packet, data: unknown): void {
    const handler = this.handlers.get(packet.cmd);
    if (!handler) {
      this.log.info(`unknown request ${name}`);
      const refusal = refusalOf(packet.cmd);
      if (refusal) player.send(packet.id === 0 ? refusal : answering(packet.id, refusal));
      return;
    }
    this.attempt(name, () => {
      const work = () => handler(player, data as never);
      const reply = packet.id === 0 ? work() : this.once(player, packet.id, work);
      if (reply) player.send(reply);
    });
  }

  /**
   * Makes claims idempotent: a retry with the same id gets the first reply again and grants nothing. Requests that are
   * answered by pushes alone run again, as the client may have missed the pushes.
   */
  private once(player: Player, id: number, work: () => Outgoing | void): Outgoing | void {
    const answers = player.data('answers');
    const { given, forgotten } = answers;
    // A late duplicate: the client has long stopped waiting for this request.
    if (id <= forgotten && runOf(id) === runOf(forgotten)) return undefined;
    const earlier = given.find(([other]) => other === id)?.[1];
    if (earlier) {
      this.happened.tell('askedAgain', player, id);
      return { name: 'again', frame: Buffer.from(earlier, 'base64') };
    }
    const answer = work();
    if (!answer) return undefined;
    const reply = answering(id, answer);
    const now = this.clock.now();
    given.push([id, Buffer.from(reply.frame).toString('base64'), now]);
    const most = (): number => (now - (given[0]![2] ?? 0) < AWAITED_MS ? KEPT_WHILE_AWAITED : KEPT_REPLIES);
    const isMuch = (): boolean => given.reduce((sum, [, frame]) => sum + frame.length, 0) > MAX_REPLIES_LENGTH;
    while (given.length > most() || (given.length > 1 && isMuch())) answers.forgotten = given.shift()![0];
    return reply;
  }

  /** Whether the claim with this id arrived and was not refused. */
  hasGranted(player: Player, id?: string): boolean {
    const answer = player.data('answers').given.find(([number]) => String(number) === id)?.[1];
    return answer !== undefined && !isRefusal(Buffer.from(answer, 'base64'));
  }

  /** Runs a unit of work and logs its error instead of throwing it. */
  attempt(name: string, work: () => void): void {
    try {
      this.run(work);
    } catch (error) {
      this.log.error(`${name} failed`, error);
    }
  }

  connect(link: Link, host = '', from?: string): Connection {
    const connection = new Connection(this, link, host, from);
    this.connections.add(connection);
    if (this.closed) connection.close();
    return connection;
  }

  connectionOf(uid: number): Connection | undefined {
    return this.online.get(uid);
  }

  /** Binds the connection to the player and closes the player's earlier one. */
  enter(player: Player, connection: Connection): void {
    if (connection.player !== player) this.takeLeave(connection);
    const earlier = this.online.get(player.uid);
    connection.player = player;
    player.from = connection.from;
    this.online.set(player.uid, connection);
    if (earlier !== connection) earlier?.replace();
    this.log.info(`player ${player.uid} connected`);
  }

  /** Sends everything that a client needs after the login. */
  greetPlayer(player: Player): void {
    this.tellGreetings(player, GREETINGS);
    for (const listener of this.enterListeners) listener(player);
  }

  tellGreetings(player: Player, keys: readonly string[]): void {
    for (const key of keys) {
      const greeting = this.greetings.get(key);
      if (greeting) player.send(greeting(player));
    }
  }

  leave(connection: Connection): void {
    this.connections.delete(connection);
    this.takeLeave(connection);
  }

  private takeLeave(connection: Connection): void {
    const { player } = connection;
    if (!player || this.online.get(player.uid) !== connection) return;
    this.online.delete(player.uid);
    this.log.info(`player ${player.uid} disconnected`);
    for (const listener of this.leaveListeners) this.attempt('leaving', () => listener(player));
  }

  close(): void {
    this.closed = true;
    for (const end of this.waiting) end();
    for (const connection of this.connections) connection.close();
    this.database.close();
    // Sockets report later that they are closed, when the database can no longer be written.
    this.online.clear();
  }
}
