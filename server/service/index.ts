// Customer service: one conversation per account, with automatic answers.

import type { Link } from '#protocol/link.ts';
import { NO_SESSION } from '#protocol/numbers.ts';
import type { Player } from '../player.ts';
import type { GameServer, Module } from '../server.ts';
import { replyTo } from './replies.ts';

interface Message {
  id: number;
  /** 0: written by the player. */
  system: 0 | 1;
  con: string;
  /** Seconds since 1970. */
  time: number;
  isRead: boolean;
  /** The client's number for the message, to drop duplicates when it is sent again after a reconnect. */
  key?: number;
}

declare global {
  interface AccountSections {
    service: { messages: Message[]; lastId: number };
  }
}

const Ask = { write: 101, read: 102, list: 103 } as const;
const Say = { written: 501, list: 503, reply: 504, unread: 506 } as const;
const SUCCESS = 200;
const MAX_MESSAGES = 100;
const MAX_MESSAGE_LENGTH = 500;
/** The whole conversation, in characters. It is saved with every message, so it must stay short. */
const MAX_CONVERSATION_LENGTH = 10_000;
const ANSWER_MS = 1_500;

const isWaiting = (messages: readonly Message[]): boolean => messages.at(-1)?.system === 0;

export class ServiceDesk {
  private readonly links = new Map<number, Link>();

  constructor(private readonly server: GameServer) {}

  /** Closes the connection if the session key is wrong. */
  connect(link: Link, uid: number, key: string): void {
    const player = this.server.playerOfSession(uid, key);
    if (!player) {
      link.close();
      return;
    }
    this.hangUp(player);
    this.links.set(uid, link);
    link.onMessage = (frame) => this.hear(player, link, String(frame));
    link.onClose = () => {
      if (this.links.get(uid) === link) this.links.delete(uid);
    };
    this.server.attempt('a call to the service', () => {
      const { messages } = player.data('service');
      if (messages.some(({ isRead }) => !isRead)) this.tell(link, Say.unread, { red: 1 });
      if (isWaiting(messages)) this.server.after(ANSWER_MS, () => this.catchUp(player));
    });
  }

  hangUp({ uid }: Player): void {
    const link = this.links.get(uid);
    if (!link) return;
    link.onMessage = null;
    link.close();
  }

  private tell(link: Link, receiveType: number, data: unknown): void {
    const text = JSON.stringify({ receiveType, code: SUCCESS, data });
    this.server.whenKept(() => link.send(text));
  }

  private hear(player: Player, link: Link, text: string): void {
    if (text === 'PING') {
      link.send('PONG');
      return;
    }
    const request = read(text);
    if (request) this.server.attempt('a word to the service', () => this.answer(player, link, request));
  }

  private answer(player: Player, link: Link, { type, content, key }: Request): void {
    const { messages } = player.data('service');
    const known = typeof key === 'number' && messages.find((message) => message.key === key);
    if (type === Ask.write && known) this.tell(link, Say.written, known);
    else if (
      type === Ask.write &&
      typeof content === 'string' &&
      content.length > 0 &&
      content.length <= MAX_MESSAGE_LENGTH
    ) {
      this.tell(link, Say.written, this.add(player, 0, content, typeof key === 'number' ? { key } : {}));
      this.server.after(ANSWER_MS, () => this.reply(player, content));
    } else if (type === Ask.read) for (const message of messages) message.isRead = true;
    // Sends the whole conversation, as parts of it may come from another device.
    else if (type === Ask.list) this.tell(link, Say.list, messages);
  }

  private reply(player: Player, question: string): void {
    const reply = this.add(player, 1, replyTo(question));
    const present = this.links.get(player.uid);
    if (present) this.tell(present, Say.reply, reply);
  }

  /** Answers the last question if the server stopped before it could. */
  private catchUp(player: Player): void {
    const { messages } = player.data('service');
    if (isWaiting(messages)) this.reply(player, messages.at(-1)!.con);
  }

  private add(player: Player, system: 0 | 1, con: string, more: Pick<Message, 'key'> = {}): Message {
    const service = player.data('service');
    const time = Math.floor(this.server.clock.now() / 1000);
    const message = { id: ++service.lastId, system, con, time, isRead: system === 0, ...more };
    service.messages = [...service.messages, message].slice(-MAX_MESSAGES);
    const length = (): number => service.messages.reduce((sum, { con: text }) => sum + text.length, 0);
    while (length() > MAX_CONVERSATION_LENGTH) service.messages.shift();
    return message;
  }
}

interface Request {
  type?: unknown;
  content?: unknown;
  key?: unknown;
}

function read(text: string): Request | null {
  try {
    const request: unknown = JSON.parse(text);
    return request && typeof request === 'object' ? request : null;
  } catch {
    return null;
  }
}

export const desks = new WeakMap<GameServer, ServiceDesk>();

const service: Module = (server) => {
  server.keep('service', () => ({ messages: [], lastId: 0 }));
  const desk = new ServiceDesk(server);
  desks.set(server, desk);
  server.happened.on('sessionEnds', (player) => desk.hangUp(player));
  // The session key also opens the conversation.
  server.web.onPlain({
    'authcommon/getFeedToken': ({ player, query }) =>
      player ? { status: SUCCESS, data: query.mkey } : { status: NO_SESSION, data: null },
  });
};
export default service;
