// The game server on the network: a WebSocket at /game, the web API below /lumo58, the client's files beside them.
import http, { type IncomingMessage, type ServerResponse } from 'node:http';
import net, { type AddressInfo } from 'node:net';
import type { Duplex } from 'node:stream';
import sirv from 'sirv';
import { WebSocketServer, type WebSocket } from 'ws';
import type { Link } from '../client/protocol/link.ts';
import { takeEvents } from './calls/reports.ts';
import { Allowance } from './allowance.ts';
import { LONGEST_FRAME } from './connection.ts';
import type { GameServer } from './server.ts';
import { desks } from './service/index.ts';
import { settingsOf } from './settings.ts';

const GAME = '/game';
/** The chat with the customer service. */
const SERVICE = '/service';
const WEB = '/lumo58/';
const EVENTS = '/sync_json/';
const SETTINGS = '/settings.json';
/** The longest call, in bytes: a picture for the customer service. */
const LONGEST_CALL = 4 * 1024 * 1024;
/** Of all clients together. */
const CALLS_AT_ONCE = 500;
const CALLS_PER_SECOND = 100;
/** What may wait for a client that does not read, in bytes. */
const LONGEST_QUEUE = 4 * 1024 * 1024;

function linkOf(socket: WebSocket): Link {
  const link: Link = {
    send(frame) {
      if (socket.readyState !== socket.OPEN) return;
      if (socket.bufferedAmount > LONGEST_QUEUE) socket.terminate();
      else socket.send(frame);
    },
    close: () => socket.close(),
    onOpen: null,
    onMessage: null,
    onClose: null,
  };
  socket.on('message', (data, binary) => link.onMessage?.(binary ? (data as Buffer) : (data as Buffer).toString()));
  socket.on('close', () => link.onClose?.());
  socket.on('error', () => socket.terminate());
  return link;
}

/** Takes over the WebSockets and the calls that belong to the game server. */
export class Gate {
  // Without its own header back, a browser drops the connection.
  private readonly sockets = new WebSocketServer({
    noServer: true,
    maxPayload: LONGEST_FRAME,
    handleProtocols: (offered) => [...offered][0] ?? false,
  });

  private readonly calls: Allowance;
  private readonly settings: (host: string) => string;

  /** `files` is the folder of the built client. */
  constructor(
    readonly server: GameServer,
    files: string,
  ) {
    this.settings = settingsOf(files);
    this.calls = new Allowance(server.clock, CALLS_AT_ONCE, CALLS_PER_SECOND);
  }

  /** False when the socket is not for the game server. */
  upgrade(request: IncomingMessage, socket: Duplex, head: Buffer): boolean {
    const { pathname, searchParams: query } = new URL(request.url ?? '', 'http://local');
    if (pathname !== GAME && pathname !== SERVICE) return false;
    this.sockets.handleUpgrade(request, socket, head, (client) => {
      if (pathname === GAME) this.server.connect(linkOf(client));
      else desks.get(this.server)!.connect(linkOf(client), Number(query.get('uid')), query.get('ckey') ?? '');
    });
    return true;
  }

  /** False when the call is not for the game server. */
  handle(request: IncomingMessage, response: ServerResponse): boolean {
    if (request.url === SETTINGS) {
      reply(response, 200, this.settings(request.headers.host ?? ''));
      return true;
    }
    if (!request.url?.startsWith(WEB) && !request.url?.startsWith(EVENTS)) return false;
    if (this.calls.spend()) void this.answer(request, response);
    else reply(response, 429, '');
    return true;
  }

  private async answer(request: IncomingMessage, response: ServerResponse): Promise<void> {
    const body = request.method === 'POST' ? await read(request) : null;
    const { url = '', headers } = request;
    if (url.startsWith(EVENTS)) {
      const isTaken = body !== null && takeEvents(this.server, url, body);
      reply(response, isTaken ? 200 : 400, isTaken ? '{}' : '');
      return;
    }
    const answer = body === null ? null : this.server.web.answer({ url, body, host: headers.host ?? '' });
    reply(response, answer === null ? 400 : 200, answer ?? '');
  }

  close(): void {
    for (const socket of this.sockets.clients) socket.terminate();
    this.server.close();
  }
}

function reply(response: ServerResponse, status: number, text: string): void {
  response.writeHead(status, { 'Content-Type': 'application/json', 'Cache-Control': 'no-store' });
  response.end(text);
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
}

/** How many taken ports are passed over. */
const PORTS = 50;

export async function serve(
  server: GameServer,
  { files, port = 5173, host = '127.0.0.1' }: SiteOptions,
): Promise<Site> {
  const gate = new Gate(server, files);
  const page = sirv(files, {
    // Looks each file up: a build may replace them while players are at the tables.
    dev: true,
    single: true,
    brotli: true,
    gzip: true,
    etag: true,
    // Names of built files change with what they hold. The page that names them must always be the present one.
    setHeaders: (response, file) => {
      const built = /^\/(art|assets)\//.test(file);
      response.setHeader('Cache-Control', built ? 'public, max-age=31536000, immutable' : 'no-cache');
    },
  });
  const listener = http.createServer((request, response) => {
    if (!gate.handle(request, response)) page(request, response);
  });
  listener.on('upgrade', (request, socket, head) => {
    if (!gate.upgrade(request, socket, head)) socket.destroy();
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

async function listen(listener: net.Server, port: number, host: string): Promise<void> {
  for (let next = port; ; next++) {
    const error = await attempt(listener, { port: next, host });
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
