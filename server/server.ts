// The heart of the local server: it hands each request to its handler as one unit of work. What a handler changes is on
// disk before anybody hears of it, and a handler that throws has changed nothing and said nothing.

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

/** Answers a request with its reply, or with nothing when the answer goes out as a push. */
type Handler = (player: Player, data: never) => Outgoing | void;
export type Handlers<F extends Family> = {
  [N in RequestName<F>]?: (player: Player, data: Message<F, N>) => Outgoing | void;
};

/** Adds handlers, sections and login messages to a server. It keeps its own state in its closure. */
export type Module = (server: GameServer) => void;

export interface ServerOptions {
  clock?: Clock;
  database?: AccountsDatabase;
  log?: Log;
  /** From 0 up to 1: shuffling, draws, names. */
  random?: () => number;
  /** People on other machines may connect, too. */
  isShared?: boolean;
  /** Somebody tops up telephones and posts parcels. Without him the shop offers neither. */
  sendsGoods?: boolean;
}

declare global {
  interface AccountSections {
    /** The last requests that may come again, with their replies; and the last one that was forgotten. */
    answers: { given: [id: number, frame: string, time?: number][]; forgotten: number };
  }
}

/** How many answers a player can ask for again, and how long they may be together, in characters. */
const REMEMBERED = 20;
const LONGEST_MEMORY = 100_000;
/** So many while he may still wait for them, which takes so many milliseconds: a finger sows all fields in one go. */
const [AT_ONCE, AWAITED] = [60, 30_000];

/** Each run of a client counts its requests in a stretch of so many numbers of its own. */
const IDS_OF_A_RUN = 2 ** 20;
const runOf = (id: number): number => Math.floor(id / IDS_OF_A_RUN);

/** What a player is told after every login, in this order. The client starts its game on the last two. */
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
  /** The calls over HTTP. */
  readonly web = new WebApi(this);
  /** What players have done that others count. */
  readonly happened = new HappeningList();
  /** What is sold for yuan. */
  readonly catalogue = new Catalogue();
  /** What lights a red point of lobby or farm at the login, by the point's number. */
  readonly redPoints = new Map<number, (player: Player) => boolean>();
  /** Who grants privileges: each lists those that a player holds now. */
  readonly privileges: ((player: Player) => readonly number[])[] = [];
  /** The host in the addresses of pictures. */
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
  /** What the running unit of work has to say. */
  private outbox: (() => void)[] | null = null;
  private repairs: (() => void)[] = [];
  private closed = false;
  /** What ends each work that a timer will do. */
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

  /** All modules have joined: reads the accounts. */
  open(): void {
    const { time, date } = this.database.last;
    this.clock.goOnFrom(time, Math.max(0, this.clock.machine.now() - date));
    this.accounts.load();
    for (const listener of this.openListeners) this.attempt('opening', listener);
  }

  /** Told when the accounts are there, before anybody comes. */
  onOpen(listener: () => void): void {
    this.openListeners.push(listener);
  }

  /** Adds handlers for requests of a family. Several modules may share one family, but not one request. */
  on<F extends Family>(family: F, handlers: Handlers<F>): void {
    for (const [name, handler] of Object.entries(handlers)) {
      const cmd = numberOf(family, name);
      if (this.handlers.has(cmd)) throw new Error(`${family} ${name} has two handlers`);
      this.handlers.set(cmd, handler as Handler);
    }
  }

  /** Adds a section to every account, with the content of a new one. It must be a record. */
  keep<S extends Section>(section: S, initial: (uid: number) => AccountSections[S]): void {
    this.accounts.keep(section, initial);
  }

  /** Says what a player is told with this message after every login. The last module to say so counts. */
  greet<F extends Family, N extends MessageName<F>>(
    family: F,
    name: N,
    fields: (player: Player) => MessageFields<F, N>,
  ): void {
    const key = `${family} ${name}`;
    if (!GREETINGS.includes(key)) throw new Error(`${key} has no place among the messages after the login`);
    this.greetings.set(key, (player) => say(family, name, fields(player)));
  }

  /** Told when a player has logged in and heard the greetings: the moment to resume a running hand. */
  onEnter(listener: (player: Player) => void): void {
    this.enterListeners.push(listener);
  }

  /** Told after each login, and at midnight of those who are here: for what begins anew with a day. */
  onDay(listener: (player: Player) => void): void {
    this.onEnter(listener);
    this.happened.on('newDay', listener);
  }

  /** Told when a player's connection is gone. The player may be back within seconds. */
  onLeave(listener: (player: Player) => void): void {
    this.leaveListeners.push(listener);
  }

  /** One unit of work. Everything that touches an account runs in one; timers too, see `after`. */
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

  /** Puts right what is kept outside of the accounts, should the running unit of work fail. */
  ifLost(repair: () => void): void {
    this.repairs.push(repair);
  }

  /** Tells it once the running unit of work, and all before it, are on disk. */
  whenKept(tell: () => void): void {
    if (this.outbox) return void this.outbox.push(tell);
    this.database.whenKept(() => {
      try {
        tell();
      } catch (error) {
        // The work is done and kept: whoever asked for it must not believe that it failed.
        this.log.error('something could not be told', error);
      }
    });
  }

  /** A unit of work after so many milliseconds of game time. The answer cancels it. */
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

  /** The player of an account, who may be away. */
  player(uid: number): Player {
    const player = this.players.get(uid) ?? new Player(this, uid);
    this.players.set(uid, player);
    return player;
  }

  /** The player whose session this is. Null for a key that is wrong or no longer counts. */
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
      this.log.info(`nobody answers ${name}`);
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
   * A request that comes again is the same request: it is granted once, and its first answer repeated. What is answered
   * by pushes alone is done anew, or whoever has missed them would wait for ever.
   */
  private once(player: Player, id: number, work: () => Outgoing | void): Outgoing | void {
    const answers = player.data('answers');
    const { given, forgotten } = answers;
    // The client counts its requests, and has long ceased to wait for this one.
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
    const most = (): number => (now - (given[0]![2] ?? 0) < AWAITED ? AT_ONCE : REMEMBERED);
    const isMuch = (): boolean => given.reduce((sum, [, frame]) => sum + frame.length, 0) > LONGEST_MEMORY;
    while (given.length > most() || (given.length > 1 && isMuch())) answers.forgotten = given.shift()![0];
    return reply;
  }

  /** The request has come, and was not refused. */
  hasGranted(player: Player, id?: string): boolean {
    const answer = player.data('answers').given.find(([number]) => String(number) === id)?.[1];
    return answer !== undefined && !isRefusal(Buffer.from(answer, 'base64'));
  }

  /** Runs a unit of work that must not end the server when it fails. */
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

  /** The connection now speaks for the player; an earlier one ends. */
  enter(player: Player, connection: Connection): void {
    if (connection.player !== player) this.takeLeave(connection);
    const earlier = this.online.get(player.uid);
    connection.player = player;
    player.from = connection.from;
    this.online.set(player.uid, connection);
    if (earlier !== connection) earlier?.replace();
    this.log.info(`player ${player.uid} is here`);
  }

  /** Everything that a player has to hear after the login. */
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
    this.log.info(`player ${player.uid} has gone`);
    for (const listener of this.leaveListeners) this.attempt('leaving', () => listener(player));
  }

  close(): void {
    this.closed = true;
    for (const end of this.waiting) end();
    for (const connection of this.connections) connection.close();
    this.database.close();
    // Sockets tell later that they are closed: nothing can be kept of it any more.
    this.online.clear();
  }
}
