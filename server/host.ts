// The game server on the network: a WebSocket at /game, the web API below /lumo58, the client's files beside them.

import { createHash } from 'node:crypto';
import fs from 'node:fs';
import http, { type IncomingMessage, type ServerResponse } from 'node:http';
import net, { type AddressInfo } from 'node:net';
import path from 'node:path';
import type { Duplex, Readable } from 'node:stream';
import sirv from 'sirv';
import { WebSocketServer, type WebSocket } from 'ws';
import type { Frame, Link } from '#protocol/link.ts';
import { takeEvents } from './calls/reports.ts';
import { LONGEST_FRAME, type Connection } from './connection.ts';
import { isOwnPage } from './ownPage.ts';
import { Pace } from './pace.ts';
import { Player } from './player.ts';
import type { GameServer } from './server.ts';
import { desks } from './service/index.ts';
import { settingsOf } from './settings.ts';
import { Shares } from './shares.ts';

const GAME = '/game';
/** The chat with the customer service. */
const SERVICE = '/service';
const WEB = '/lumo58/';
const EVENTS = '/sync_json/';
const SETTINGS = '/settings.json';
/** The longest call, in bytes. */
const LONGEST_CALL = 64 * 1024;
/** Frames of one client that may wait for their turn. */
const MOST_WAITING = 300;
/** A player may ask for so many things at once, then for one in so many milliseconds: the others hear of much of it. */
const [ASKED_AT_ONCE, ASKED_EVERY] = [500, 10];
/** Milliseconds in which a client has to answer when its connection is closed. */
const GOODBYE = 1000;
/** What may wait for a client that does not read, in bytes: answers, then also what others do. */
const [MOST_UNREAD, LONGEST_QUEUE] = [256 * 1024, 4 * 1024 * 1024];

/** In which a browser may send a long frame. They are all read in one go, and each may be empty. */
const MOST_PARTS = 100;

const SOCKETS = {
  noServer: true,
  maxPayload: LONGEST_FRAME,
  maxFragments: MOST_PARTS,
  closeTimeout: GOODBYE,
  // The others have their turn between many small frames that come together.
  allowSynchronousEvents: false,
  // Without its own header back, a browser drops the connection.
  handleProtocols: (offered: Set<string>) => [...offered][0] ?? false,
};

/** Runs what a stranger's word has set off. Whatever goes wrong ends his connection, and nothing else. */
function guard(server: GameServer, end: () => void, work: () => void): void {
  try {
    work();
  } catch (error) {
    server.log.error('a connection failed and was ended', error);
    end();
  }
}

/** `take` gives each frame its turn. */
function linkOf(server: GameServer, socket: WebSocket, take: (work: () => void) => void): Link {
  const link: Link = {
    send(frame) {
      if (socket.readyState !== socket.OPEN) return;
      if (socket.bufferedAmount > LONGEST_QUEUE) socket.terminate();
      else socket.send(frame, goOn);
    },
    close: () => socket.close(),
    onOpen: null,
    onMessage: null,
    onClose: null,
  };
  const end = (): void => {
    link.onMessage = null;
    socket.terminate();
  };
  const waiting: Frame[] = [];
  let isUnderWay = false;
  /** Who sends faster than his requests are answered has to wait with the next ones, and so has who reads no answers. */
  function goOn(): void {
    if (isUnderWay || socket.bufferedAmount > MOST_UNREAD) return;
    const frame = waiting.shift();
    isUnderWay = frame !== undefined;
    if (frame === undefined) socket.resume();
    else
      take(() => {
        guard(server, end, () => link.onMessage?.(frame));
        isUnderWay = false;
        goOn();
      });
  }
  socket.on('message', (data, binary) => {
    if (waiting.push(binary ? (data as Buffer) : (data as Buffer).toString()) > MOST_WAITING) return end();
    socket.pause();
    goOn();
  });
  socket.on('close', () => guard(server, end, () => link.onClose?.()));
  socket.on('error', end);
  return link;
}

/** Null when the address makes no sense. */
function addressOf({ url = '' }: IncomingMessage): URL | null {
  try {
    return new URL(url.startsWith('/') ? `http://local${url}` : url);
  } catch {
    return null;
  }
}

/** Takes over the WebSockets and the calls that belong to the game server. */
export class Gate {
  private readonly sockets = new WebSocketServer(SOCKETS);

  readonly shares = new Shares();
  private readonly pace = new Pace<Player>(performance, ASKED_EVERY, ASKED_AT_ONCE);
  private readonly connections = new WeakMap<net.Socket, Connection>();
  private readonly settings: (host: string) => string;

  /** `files` is the folder of the built client, `host` what the server listens to. */
  constructor(
    readonly server: GameServer,
    files: string,
    private readonly host = '',
  ) {
    this.settings = settingsOf(files);
  }

  /** False when the socket is not for the game server. */
  upgrade(request: IncomingMessage, socket: Duplex, head: Buffer): boolean {
    socket.on('error', () => socket.destroy());
    const address = addressOf(request);
    const isOurs = address?.pathname === GAME || address?.pathname === SERVICE;
    if (!isOurs) return false;
    if (!isOwnPage(request, this.host)) refuseSocket(socket, '403 Forbidden');
    else
      guard(
        this.server,
        () => socket.destroy(),
        () => this.open(request, socket, head, address),
      );
    return true;
  }

  /** Gives the work its turn. Who is faster than any hand waits for it. */
  private add(who: unknown, work: () => void): void {
    const crowd = who instanceof Player && who.from ? `players at ${who.from}` : '';
    const add = (): void => this.shares.add(who, work, crowd);
    const wait = who instanceof Player ? this.pace.waitFor(who) : 0;
    if (who instanceof Player) this.pace.count(who);
    if (wait > 0) setTimeout(add, wait);
    else add();
  }

  private open(request: IncomingMessage, socket: Duplex, head: Buffer, { pathname, searchParams }: URL): void {
    this.sockets.handleUpgrade(request, socket, head, (client) => {
      const { remoteAddress } = request.socket;
      const [uid, key] = [Number(searchParams.get('uid')), searchParams.get('ckey') ?? ''];
      const writer = pathname === SERVICE ? this.server.playerOfSession(uid, key) : null;
      const who = (): unknown => writer ?? this.connections.get(request.socket)?.player ?? remoteAddress;
      const link = linkOf(this.server, client, (work) => this.add(who(), work));
      if (pathname === GAME)
        this.connections.set(request.socket, this.server.connect(link, request.headers.host, remoteAddress));
      else desks.get(this.server)!.connect(link, uid, key);
    });
  }

  /** Somebody has logged in on it. */
  isPlayer(socket: net.Socket): boolean {
    return this.connections.get(socket)?.player != null;
  }

  /** False when the call is not for the game server. */
  handle(request: IncomingMessage, response: ServerResponse): boolean {
    const { url = '' } = request;
    const isOurs = url === SETTINGS || url.startsWith(WEB) || url.startsWith(EVENTS);
    if (!isOurs) return false;
    if (!isOwnPage(request, this.host)) this.add(request.socket.remoteAddress, () => reply(response, 403, ''));
    else this.take(request, response).catch(() => response.destroy());
    return true;
  }

  private async take(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const body = request.method === 'POST' ? await read(request) : '';
    // Nobody reads the rest of it.
    if (body === null) return void request.socket.destroy();
    const add = (who: unknown, work: () => void): void =>
      this.add(
        who,
        whileOpen(response, () => guard(this.server, () => void response.destroy(), work)),
      );
    const give = (): void => this.answer(request, response, body);
    const query = addressOf(request)?.searchParams;
    const uid = Number(query?.get('uid'));
    const callerOf = (): Player | null => this.server.playerOfSession(uid, query?.get('mkey') ?? '');
    const present = this.server.connectionOf(uid) ? callerOf() : null;
    if (present) return add(present, give);
    // To look for somebody who is not here takes time, which is the stranger's own. Who has a session has his pace, too.
    add(request.socket.remoteAddress, () => {
      const caller = callerOf();
      if (caller) add(caller, give);
      else give();
    });
  }

  private answer(request: IncomingMessage, response: ServerResponse, body: string): void {
    const { url = '', method, headers, socket } = request;
    if (url === SETTINGS) return reply(response, 200, this.settings(headers.host ?? ''));
    if (url.startsWith(EVENTS)) {
      const isTaken = takeEvents(this.server, url, body);
      reply(response, isTaken ? 200 : 400, isTaken ? '{}' : '');
      return;
    }
    const call = { url, body, host: headers.host ?? '', from: socket.remoteAddress };
    const answer = method === 'POST' ? this.server.web.answer(call) : null;
    this.server.whenKept(() => reply(response, answer === null ? 400 : 200, answer ?? ''));
  }

  close(): void {
    for (const socket of this.sockets.clients) socket.terminate();
    this.server.close();
  }
}

/** Of who has gone nothing waits for its turn: his calls would fill the memory, as they come faster than they are answered. */
function whileOpen(response: ServerResponse, work: () => void): () => void {
  let left: (() => void) | null = work;
  response.on('close', () => (left = null));
  return () => left?.();
}

function reply(response: ServerResponse, status: number, text: string): void {
  response.writeHead(status, { 'Content-Type': 'application/json', 'Cache-Control': 'no-store' });
  response.end(text);
}

function refuseSocket(socket: Duplex, status: string): void {
  socket.end(`HTTP/1.1 ${status}\r\nConnection: close\r\n\r\n`, () => socket.destroy());
}

/** Null when the call is too long or ends too early. */
async function read(request: IncomingMessage): Promise<string | null> {
  const parts: Buffer[] = [];
  let size = 0;
  try {
    for await (const part of request as AsyncIterable<Buffer>) {
      size += part.length;
      if (size > LONGEST_CALL) return null;
      parts.push(part);
    }
  } catch {
    return null;
  }
  return Buffer.concat(parts).toString();
}

export interface Site {
  /** What to open in the browser. */
  url: string;
  close(): void;
}

export interface SiteOptions {
  /** Folder of the built client. */
  files: string;
  /** The next free one is taken; 0 any. */
  port?: number;
  /** Who may connect: this machine only, unless another address is given. */
  host?: string;
  /** Whether files of the client are still being made. Requests for them can wait. */
  isGrowing?: () => boolean;
}

/** How many taken ports are passed over. */
const PORTS = 50;
/** Connections that may wait for the server. Whoever finds no place tries again after a second. */
const BACKLOG = 4096;

/** What a client may take its time for, in milliseconds. */
const PATIENCE = { headersTimeout: 10_000, requestTimeout: 30_000, connectionsCheckingInterval: 5_000 };
/**
 * Connections without a player, on a small machine and on others: each page that loads has six. One more costs the oldest one
 * from the address that has most of them its place, if it can one that brings nothing.
 */
const [FEW_STRANGERS, MOST_STRANGERS] = [300, 600];
/** Files that the server needs for itself, and for those who are just coming in. */
const OWN_FILES = 100;

/**
 * Requests of one connection that wait for their answers. Browsers send the next one when they have the last. From somebody
 * who sends them without end, all that has come is read before anybody else has his turn.
 */
const MOST_ASKED = 20;
/** The same while he sends calls: what comes with them is read, too. */
const MOST_CALLED = 2;

/** Browsers and what stands between them and this server send some twenty. */
const MOST_HEADERS = 100;

/**
 * What takes the server seconds and its memory to read, and no browser sends. Browsers say how long a call is: in one that
 * comes in pieces each may be a single byte.
 */
const isHeavy = ({ headers, rawHeaders }: IncomingMessage): boolean =>
  headers['transfer-encoding'] !== undefined || rawHeaders.length >= 2 * MOST_HEADERS;

/** Each address may flood the server so many times at once, then once in so many milliseconds. Else nobody there comes in. */
const [FLOODS, FLOOD_EVERY] = [3, 1000];

/** The answers that are still to be given, by connection. */
class Asked {
  private readonly answers = new WeakMap<net.Socket, Set<ServerResponse>>();

  of(socket: net.Socket): number {
    return this.answers.get(socket)?.size ?? 0;
  }

  /** Returns the one before it. */
  add(socket: net.Socket, response: ServerResponse): ServerResponse | undefined {
    const answers = this.answers.get(socket) ?? new Set();
    const before = [...answers].at(-1);
    this.answers.set(socket, answers.add(response));
    response.on('close', () => answers.delete(response));
    return before;
  }
}

/** How many connections stay, of strangers and of players: each takes one of the files that the machine allows. */
function placesFor(): [strangers: number, players: number] {
  // It would ask for the names of addresses, and wait for the answers.
  Object.assign(process.report, { excludeNetwork: true });
  const { userLimits } = process.report.getReport() as { userLimits?: { open_files: { soft: unknown } } };
  const files = Number(userLimits?.open_files.soft) || Number.POSITIVE_INFINITY;
  const strangers = Math.round(Math.min(MOST_STRANGERS, Math.max(FEW_STRANGERS, files / 10)));
  return [strangers, Math.max(OWN_FILES, files - strangers - OWN_FILES)];
}

export async function serve(
  server: GameServer,
  { files, port = 5173, host = '127.0.0.1', isGrowing }: SiteOptions,
): Promise<Site> {
  const gate = new Gate(server, files, host);
  const page = pageOf(files, isGrowing);
  const connections = new Map<string, Set<net.Socket>>();
  const asked = new Asked();
  const floods = new Pace<string>(performance, FLOOD_EVERY, FLOODS);
  /** His other connections bring the same. Who plays at this address plays on. */
  const stem = ({ remoteAddress = '' }: net.Socket): void => {
    floods.count(remoteAddress);
    for (const one of connections.get(remoteAddress) ?? []) if (!gate.isPlayer(one)) one.destroy();
  };
  const listener = http.createServer(PATIENCE, (request, response) => {
    const { socket } = request;
    if (socket.destroyed) return;
    const before = asked.add(socket, response);
    const most = request.method === 'POST' ? MOST_CALLED : MOST_ASKED;
    if (asked.of(socket) > most || isHeavy(request)) return stem(socket);
    const end = (): void => void response.destroy();
    const send = (): void => {
      if (socket.destroyed) return;
      if (isOwnPage(request, host)) page(request, response);
      else reply(response, 403, '');
    };
    const begin = (): void =>
      guard(server, end, () => {
        if (socket.destroyed || gate.handle(request, response)) return;
        gate.shares.add(socket.remoteAddress, () => guard(server, end, send));
      });
    // One thing is read or sent on each connection, however many he asks for.
    if (before) before.on('close', begin);
    else begin();
  });
  listener.maxHeadersCount = MOST_HEADERS;
  listener.on('upgrade', (request, socket, head) => {
    if (isHeavy(request)) stem(request.socket);
    else if (!gate.upgrade(request, socket, head)) refuseSocket(socket, '400 Bad Request');
  });
  const [strangers, players] = placesFor();
  listener.on('connection', (socket) => {
    const { remoteAddress = '' } = socket;
    if (!floods.mayGoOn(remoteAddress)) return void socket.destroy();
    const own = connections.get(remoteAddress) ?? new Set();
    connections.set(remoteAddress, own.add(socket));
    socket.on('close', () => {
      own.delete(socket);
      if (own.size === 0) connections.delete(remoteAddress);
    });
    // Who has just come has not had the time to ask for anything.
    const isBusy = (one: net.Socket): boolean => one === socket || asked.of(one) > 0;
    makeRoom(connections, strangers, (one) => !gate.isPlayer(one), isBusy);
    makeRoom(connections, players, (one) => gate.isPlayer(one), isBusy);
    gate.shares.onArrival();
  });
  await listen(listener, port, host);
  return {
    url: `http://${host}:${(listener.address() as AddressInfo).port}/`,
    close() {
      gate.close();
      listener.close();
      listener.closeAllConnections();
    },
  };
}

type Connections = ReadonlyMap<string, ReadonlySet<net.Socket>>;

/** Of these connections only so many stay. Hundreds may come in at once, and the players wait for all of them. */
function makeRoom(
  connections: Connections,
  most: number,
  isMeant: (one: net.Socket) => boolean,
  isBusy: (one: net.Socket) => boolean,
): void {
  let [all, largest, oldest] = [0, 0, null as net.Socket | null];
  for (const own of connections.values()) {
    let [count, first, idle] = [0, null as net.Socket | null, null as net.Socket | null];
    for (const one of own) {
      if (one.destroyed || !isMeant(one)) continue;
      count++;
      first ??= one;
      if (!idle && !isBusy(one)) idle = one;
    }
    all += count;
    if (count > largest) [largest, oldest] = [count, idle ?? first];
  }
  if (all > most) oldest!.destroy();
}

const RANGE = /^bytes=(\d+)-(\d*)$/;

/** How often a held request looks for its file, and how long: the client takes a longer silence for a dead connection. */
const [LOOK_MS, HOLD_MS] = [200, 15_000];

/**
 * The page runs scripts of this server and those that stand in it, nothing else. `unsafe-eval`: the libraries for messages
 * and drawing compile functions. Host apps may show the page in a frame.
 */
function policyOf(page: string): string {
  const hashes = Array.from(
    page.matchAll(/<script>(.*?)<\/script>/gs),
    ([, script]) => `'sha256-${createHash('sha256').update(script!).digest('base64')}'`,
  );
  return `script-src 'self' 'unsafe-eval' ${hashes.join(' ')}; object-src 'none'; base-uri 'self'`;
}

/** Sends the files of the built client. */
function pageOf(files: string, isGrowing = () => false): (request: IncomingMessage, response: ServerResponse) => void {
  /** Until when a request waits for a file that is still being made. */
  const held = new WeakMap<ServerResponse, number>();
  const send = sirv(files, {
    // Looks each file up: a build may replace them while players are at the tables.
    dev: true,
    single: true,
    brotli: true,
    gzip: true,
    etag: true,
    onNoMatch(request, response) {
      const end = held.get(response) ?? Date.now() + (request.headers.prefer === 'wait' ? HOLD_MS : 0);
      held.set(response, end);
      if (isGrowing() && Date.now() < end) {
        setTimeout(() => response.destroyed || send(request, response), LOOK_MS);
        return;
      }
      response.writeHead(isGrowing() ? 202 : 404, { 'Cache-Control': 'no-store' });
      response.end();
    },
    setHeaders: (response, file) => {
      // Names of built files change with what they hold. The page that names them must always be the present one.
      const built = /^\/(art|assets)\//.test(file);
      response.setHeader('Cache-Control', built ? 'public, max-age=31536000, immutable' : 'no-cache');
      response.setHeader('X-Content-Type-Options', 'nosniff');
      if (['', '.html'].includes(path.extname(file))) {
        const page = fs.readFileSync(path.join(files, 'index.html'), 'utf8');
        response.setHeader('Content-Security-Policy', policyOf(page));
      }
    },
  });
  return (request, response) => {
    // A part that makes no sense: the whole file is sent.
    const [, first, last] = RANGE.exec(request.headers.range ?? '') ?? [];
    if (!first || (last && Number(last) < Number(first))) delete request.headers.range;
    response.on('pipe', (file: Readable) => {
      file.on('error', () => response.destroy());
      // Whoever leaves the page gives its downloads up.
      response.on('close', () => file.destroy());
    });
    send(request, response);
  };
}

async function listen(listener: net.Server, port: number, host: string): Promise<void> {
  for (let next = port; ; next++) {
    const error = await attempt(listener, { port: next, host, backlog: BACKLOG });
    if (!error) return;
    if (error.code !== 'EADDRINUSE' || port === 0 || next >= port + PORTS) throw error;
  }
}

/** Null when it listens now. */
export const attempt = (listener: net.Server, where: net.ListenOptions): Promise<NodeJS.ErrnoException | null> =>
  new Promise((done) => {
    const fail = (error: Error) => done(error);
    listener.once('error', fail);
    listener.listen(where, () => {
      listener.off('error', fail);
      done(null);
    });
  });
