import type { Frame, Link } from '#protocol/link.ts';
import { addressed, commandOf, readPacket, say, type Outgoing, type Packet } from './messages.ts';
import type { Player } from './player.ts';
import type { GameServer } from './server.ts';
import { logIn, type LoginRequest } from './session.ts';

/** The longest frame that a client may send, in bytes. */
export const MAX_FRAME_BYTES = 64 * 1024;
/**
 * In characters; the longest legitimate text is an address. Longer texts are cut off, as comparing them would block the
 * server.
 */
const MAX_TEXT_LENGTH = 1000;
/** A client that sends more invalid frames than this is disconnected. */
const MAX_INVALID_FRAMES = 100;
/** Browsers run the timers of a hidden tab only once a minute, so its heartbeat comes that rarely. */
const HEARTBEAT_TIMEOUT_MS = 90_000;
const LOGIN_TIMEOUT_MS = 10_000;
const REPLACED = 7;
/** A client that logs out closes its connection itself; after this time the server does. */
const LOGOUT_TIMEOUT_MS = 1000;

/** Cuts off texts that are too long. Lists are left alone: no request has lists of texts. */
function clipped(value: unknown): unknown {
  if (typeof value === 'string') return value.slice(0, MAX_TEXT_LENGTH);
  if (!value || typeof value !== 'object' || Array.isArray(value)) return value;
  return Object.assign(value, Object.fromEntries(Object.entries(value).map(([key, part]) => [key, clipped(part)])));
}

/** The server's end of a client's connection: login timeout, heartbeat, and decoding of requests. */
export class Connection {
  player: Player | null = null;
  /** When the last frame came, in milliseconds since 1970. */
  heard: number;
  private odd = 0;
  private stopWatch: () => void;

  constructor(
    private readonly server: GameServer,
    private readonly link: Link,
    /** The host name by which the client reached the server. */
    readonly host: string,
    /** The client's IP address, if it came over a network. */
    readonly from?: string,
  ) {
    this.heard = server.clock.now();
    this.stopWatch = server.clock.after(LOGIN_TIMEOUT_MS, () => this.watch());
    link.onMessage = (frame) => this.receive(frame);
    link.onClose = () => {
      this.stopWatch();
      server.leave(this);
    };
  }

  private watch(): void {
    const left = this.player ? this.heard + HEARTBEAT_TIMEOUT_MS - this.server.clock.now() : 0;
    if (left <= 0) return this.close();
    this.stopWatch = this.server.clock.after(left, () => this.watch());
  }

  send(message: Outgoing): void {
    this.link.send(addressed(message.frame, this.host));
  }

  /**
   * Tells the client that the player has logged in elsewhere. It must not reconnect, or two pages would replace each other
   * for ever.
   */
  replace(): void {
    this.send(say('qecom', 'S2C_ForceQuit', { errCode: REPLACED }));
    this.close();
  }

  /** Closes the connection and ignores frames that still arrive. */
  close(): void {
    this.link.onMessage = null;
    this.link.close();
  }

  /** Ignores further requests, but can still send until the client closes the connection. */
  endSession(): void {
    this.link.onMessage = null;
    this.server.after(LOGOUT_TIMEOUT_MS, () => this.close());
  }

  private receive(frame: Frame): void {
    this.heard = this.server.clock.now();
    if (this.player) this.player.heardAt = this.heard;
    const isOdd = frame.length > MAX_FRAME_BYTES || (!this.read(frame) && ++this.odd > MAX_INVALID_FRAMES);
    if (!isOdd) return;
    this.server.log.info('disconnected a client that sent too many invalid frames');
    this.close();
  }

  /** False for an invalid frame, which is dropped. */
  private read(frame: Frame): boolean {
    if (typeof frame === 'string') return false;
    let packet: Packet;
    let data: unknown;
    let command: ReturnType<typeof commandOf>;
    try {
      packet = readPacket(frame);
      command = commandOf(packet.cmd);
      if (!command?.name.startsWith('C2')) return false;
      data = clipped(command.type.decode(packet.body));
    } catch {
      return false;
    }
    const name = `${command.family} ${command.name}`;
    if (name === 'qecom C2S_SysHeartBeat') this.send(say('qecom', 'S2C_SysHeartBeat', {}));
    else if (name === 'qecom C2S_Login') logIn(this.server, this, data as LoginRequest);
    else if (this.player) this.server.answer(this.player, name, packet, data);
    return true;
  }
}
