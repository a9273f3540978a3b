// The game server on the network: a WebSocket at /game, the web API below /lumo58, and the client's files. It limits what a
// single client or address can ask of it: rate limits, timeouts, and the number and size of requests.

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
import { MAX_FRAME_BYTES, type Connection } from './connection.ts';
import { isOwnPage } from './ownPage.ts';
import { Pace } from './pace.ts';
import { Player } from './player.ts';
import type { GameServer } from './server.ts';
import { desks } from './service/index.ts';
import { settingsOf } from './settings.ts';
import { Shares } from './shares.ts';

const GAME = '/game';
/** The chat with customer service. */
const SERVICE = '/service';
const WEB = '/lumo58/';
const EVENTS = '/sync_json/';
const SETTINGS = '/settings.json';
const MAX_BODY_BYTES = 64 * 1024;
/** Frames of one client that may wait to be handled; with more the connection is cut. */
const MAX_WAITING_FRAMES = 300;
/** Rate limit per player: a burst of this many requests, then one every so many milliseconds. */
const [BURST, REQUEST_EVERY_MS] = [500, 10];
/** How long a client may take to confirm that its connection is closed. */
const CLOSE_TIMEOUT_MS = 1000;
/**
 * Limits for a client that does not read: with this much unsent its requests wait; with more than the second limit it is
 * disconnected.
 */
const [PAUSE_ABOVE_BYTES, DROP_ABOVE_BYTES] = [256 * 1024, 4 * 1024 * 1024];

/** Fragments of one message. They are read in one go, and each may be empty. */
const MAX_FRAGMENTS = 100;

const SOCKETS = {
  noServer: true,
  maxPayload: MAX_FRAME_BYTES,
  maxFragments: MAX_FRAGMENTS,
  closeTimeout: CLOSE_TIMEOUT_MS,
  // Many small frames that arrive together must not keep other clients waiting.
  allowSynchronousEvents: false,
  // A browser drops the connection unless the subprotocol that it asked for is confirmed.
  handleProtocols: (offered: Set<string>) => [...offered][0] ?? false,
};

/** Runs work that a client's input has caused. An error ends that client's connection and nothing else. */
function guard(server: GameServer, end: () => void, work: () => void): void {
  try {
    work();
  } catch (error) {
    server.log.error('closed a connection after an error', error);
    end();
  }
}

/** `take` schedules the handling of each frame. */
function linkOf(server: GameServer, socket: WebSocket, take: (work: () => void) => void): Link {
  const link: Link = {
    send(frame) {
      if (socket.readyState !== socket.OPEN) return;
      if (socket.bufferedAmount > DROP_ABOVE_BYTES) socket.terminate();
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
  /** Handles the next frame once the last one is answered and the client has read its answers. */
  function goOn(): void {
    if (isUnderWay || socket.bufferedAmount > PAUSE_ABOVE_BYTES) return;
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
    if (waiting.push(binary ? (data as Buffer) : (data as Buffer).toString()) > MAX_WAITING_FRAMES) return end();
    socket.pause();
    goOn();
  });
  socket.on('close', () => guard(server, end, () => link.onClose?.()));
  socket.on('error', end);
  return link;
}

/** Null for an invalid address. */
function addressOf({ url = '' }: IncomingMessage): URL | null {
  try {
    return new URL(url.startsWith('/') ? `http://local${url}` : url);
  } catch {
    return null;
  }
}

/** Handles the WebSockets and web API calls of the game server, each client in its turn. */
export class Gate {
  private readonly sockets = new WebSocketServer(SOCKETS);

  readonly shares = new Shares();
  private readonly pace = new Pace<Player>(performance, REQUEST_EVERY_MS, BURST);
  private readonly connections = new WeakMap<net.Socket, Connection>();
  private readonly settings: (host: string) => string;

  /** `files`: folder of the built client. `host`: the address that the server listens on. */
  constructor(
    readonly server: GameServer,
    files: string,
    private readonly host = '',
  ) {
    this.settings = settingsOf(files);
  }

  /** False if the path is not the game server's. */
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

  /** Schedules work for a player or an address. A player above the rate limit has to wait. */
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

  /** Whether a player has logged in on this connection. */
  isPlayer(socket: net.Socket): boolean {
    return this.connections.get(socket)?.player != null;
  }

  /** False if the path is not the game server's. */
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
    // The body was too long, and the rest of it is not read.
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
    // Checking the session of a player who is offline takes time, which counts for the caller's address. With a valid
    // session the call itself counts for the player.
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

/** Drops work whose client has disconnected: it would fill the memory when calls come faster than they are answered. */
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

/** Null if the body is too long or incomplete. */
async function read(request: IncomingMessage): Promise<string | null> {
  const parts: Buffer[] = [];
  let size = 0;
  try {
    for await (const part of request as AsyncIterable<Buffer>) {
      size += part.length;
      if (size > MAX_BODY_BYTES) return null;
      parts.push(part);
    }
  } catch {
    return null;
  }
  return Buffer.concat(parts).toString();
}

export interface Site {
  /** The address to open in the browser. */
  url: string;
  close(): void;
}

export interface SiteOptions {
  /** Folder of the built client. */
  files: string;
  /** If the port is taken, the next free one is used. 0: any free port. */
  port?: number;
  /** The address to listen on. By default only this machine can connect. */
  host?: string;
  /** Whether a build is still writing the client's files. Requests for missing ones then wait. */
  isGrowing?: () => boolean;
}

/** How many ports are tried when the first is taken. */
const MAX_PORTS_TRIED = 50;
/** Connections that the system queues until the server accepts them. Clients that don't fit retry after a second. */
const BACKLOG = 4096;

const TIMEOUTS_MS = { headersTimeout: 10_000, requestTimeout: 30_000, connectionsCheckingInterval: 5_000 };
/**
 * Limit of connections without a login, on a small machine and on others; a loading page opens six. Above it the oldest
 * connection of the address with the most of them is closed, if possible one without a running request.
 */
const [MIN_ANONYMOUS, MAX_ANONYMOUS] = [300, 600];
/** File descriptors reserved for the server itself and for connections that are just being accepted. */
const OWN_FILES = 100;

/**
 * Unanswered requests that one connection may have. Browsers send the next one only after the last response, while a flood
 * of requests is read in one go and blocks all other clients.
 */
const MAX_PENDING = 20;
/** The same limit for POST requests, whose bodies are read as well. */
const MAX_PENDING_POSTS = 2;

/** Browsers and proxies send about twenty. */
const MOST_HEADERS = 100;

/**
 * Requests that would take seconds and much memory to read, and that no browser sends: too many headers, or a chunked body,
 * where each chunk may be a single byte.
 */
const isHeavy = ({ headers, rawHeaders }: IncomingMessage): boolean =>
  headers['transfer-encoding'] !== undefined || rawHeaders.length >= 2 * MOST_HEADERS;

/** Rate limit for floods per address. An address above it can't connect for a while. */
const [FLOODS, FLOOD_EVERY_MS] = [3, 1000];

/** Unanswered HTTP requests of each connection. */
class PendingRequests {
  private readonly answers = new WeakMap<net.Socket, Set<ServerResponse>>();

  of(socket: net.Socket): number {
    return this.answers.get(socket)?.size ?? 0;
  }

  /** Returns the previous unanswered request. */
  add(socket: net.Socket, response: ServerResponse): ServerResponse | undefined {
    const answers = this.answers.get(socket) ?? new Set();
    const before = [...answers].at(-1);
    this.answers.set(socket, answers.add(response));
    response.on('close', () => answers.delete(response));
    return before;
  }
}

/**
 * How many connections are allowed without and with a login. Each takes one of the file descriptors that the system grants.
 */
function placesFor(): [anonymous: number, players: number] {
  // Otherwise the report would look up host names and wait for the answers.
  Object.assign(process.report, { excludeNetwork: true });
  const { userLimits } = process.report.getReport() as { userLimits?: { open_files: { soft: unknown } } };
  const files = Number(userLimits?.open_files.soft) || Number.POSITIVE_INFINITY;
  const anonymous = Math.round(Math.min(MAX_ANONYMOUS, Math.max(MIN_ANONYMOUS, files / 10)));
  return [anonymous, Math.max(OWN_FILES, files - anonymous - OWN_FILES)];
}

export async function serve(
  server: GameServer,
  { files, port = 5173, host = '127.0.0.1', isGrowing }: SiteOptions,
): Promise<Site> {
  const gate = new Gate(server, files, host);
  const page = pageOf(files, isGrowing);
  const connections = new Map<string, Set<net.Socket>>();
  const pending = new PendingRequests();
  const floods = new Pace<string>(performance, FLOOD_EVERY_MS, FLOODS);
  /** Drops all connections of a flooding address, except those of players who are logged in. */
  const dropFlooder = ({ remoteAddress = '' }: net.Socket): void => {
    floods.count(remoteAddress);
    for (const one of connections.get(remoteAddress) ?? []) if (!gate.isPlayer(one)) one.destroy();
  };
  const listener = http.createServer(TIMEOUTS_MS, (request, response) => {
    const { socket } = request;
    if (socket.destroyed) return;
    const before = pending.add(socket, response);
    const most = request.method === 'POST' ? MAX_PENDING_POSTS : MAX_PENDING;
    if (pending.of(socket) > most || isHeavy(request)) return dropFlooder(socket);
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
    // Each connection handles one request at a time.
    if (before) before.on('close', begin);
    else begin();
  });
  listener.maxHeadersCount = MOST_HEADERS;
  listener.on('upgrade', (request, socket, head) => {
    if (isHeavy(request)) dropFlooder(request.socket);
    else if (!gate.upgrade(request, socket, head)) refuseSocket(socket, '400 Bad Request');
  });
  const [anonymous, players] = placesFor();
  listener.on('connection', (socket) => {
    const { remoteAddress = '' } = socket;
    if (!floods.mayGoOn(remoteAddress)) return void socket.destroy();
    const own = connections.get(remoteAddress) ?? new Set();
    connections.set(remoteAddress, own.add(socket));
    socket.on('close', () => {
      own.delete(socket);
      if (own.size === 0) connections.delete(remoteAddress);
    });
    // A new connection counts as busy: it has not had time to send a request.
    const isBusy = (one: net.Socket): boolean => one === socket || pending.of(one) > 0;
    makeRoom(connections, anonymous, (one) => !gate.isPlayer(one), isBusy);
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

/** Closes connections above the limit. Hundreds may arrive at once and would slow the game down for all players. */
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

/**
 * While a build is running, how often a waiting request checks for its file, and for how long. The client takes a longer
 * silence for a dead connection.
 */
const [LOOK_MS, HOLD_MS] = [200, 15_000];

/**
 * The page's content security policy: only scripts of this server and the page's own inline scripts run. `unsafe-eval` is
 * needed by the libraries for messages and drawing, which compile functions. Host apps may show the page in a frame.
 */
function policyOf(page: string): string {
  const hashes = Array.from(
    page.matchAll(/<script>(.*?)<\/script>/gs),
    ([, script]) => `'sha256-${createHash('sha256').update(script!).digest('base64')}'`,
  );
  return `script-src 'self' 'unsafe-eval' ${hashes.join(' ')}; object-src 'none'; base-uri 'self'`;
}

/** Serves the files of the built client. */
function pageOf(files: string, isGrowing = () => false): (request: IncomingMessage, response: ServerResponse) => void {
  /** Responses that wait for a file of a running build → when they give up. */
  const held = new WeakMap<ServerResponse, number>();
  const send = sirv(files, {
    // Looks up each file for each request, as a new build may replace them while the server runs.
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
      // Built files can be cached for ever, as their names contain a hash of their content. The page that names them is
      // never cached.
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
    // For an invalid range the whole file is sent.
    const [, first, last] = RANGE.exec(request.headers.range ?? '') ?? [];
    if (!first || (last && Number(last) < Number(first))) delete request.headers.range;
    response.on('pipe', (file: Readable) => {
      file.on('error', () => response.destroy());
      // Stops reading the file when the client disconnects.
      response.on('close', () => file.destroy());
    });
    send(request, response);
  };
}

async function listen(listener: net.Server, port: number, host: string): Promise<void> {
  for (let next = port; ; next++) {
    const error = await attempt(listener, { port: next, host, backlog: BACKLOG });
    if (!error) return;
    if (error.code !== 'EADDRINUSE' || port === 0 || next >= port + MAX_PORTS_TRIED) throw error;
  }
}

/** Returns null when the server listens, otherwise the error. */
export const attempt = (listener: net.Server, where: net.ListenOptions): Promise<NodeJS.ErrnoException | null> =>
  new Promise((done) => {
    const fail = (error: Error) => done(error);
    listener.once('error', fail);
    listener.listen(where, () => {
      listener.off('error', fail);
      done(null);
    });
  });
