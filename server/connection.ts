import type { Frame, Link } from '#protocol/link.ts';
import { addressed, commandOf, readPacket, say, type Outgoing, type Packet } from './messages.ts';
import type { Player } from './player.ts';
import type { GameServer } from './server.ts';
import { logIn, type LoginRequest } from './session.ts';

/** The longest frame that a client may send, in bytes. */
export const LONGEST_FRAME = 64 * 1024;
/** The longest text in one is an address. What is more is left out: to compare thousands of accents keeps everybody waiting. */
const LONGEST_TEXT = 1000;
/** Frames that make no sense. Who sends more of them is no client of ours. */
const MOST_ODD = 100;
/** Browsers slow the timers of a hidden tab to one a minute. */
const SILENCE = 90_000;
const LOGIN_WITHIN = 10_000;
const REPLACED = 7;
/** A client that logs out closes its connection by itself. */
const LEAVE_WITHIN = 1000;

/** With no text that is too long. Lists hold none. */
function clipped(value: unknown): unknown {
  if (typeof value === 'string') return value.slice(0, LONGEST_TEXT);
  if (!value || typeof value !== 'object' || Array.isArray(value)) return value;
  return Object.assign(value, Object.fromEntries(Object.entries(value).map(([key, part]) => [key, clipped(part)])));
}

/** One client's link to the game server. */
export class Connection {
  player: Player | null = null;
  /** When the client last said something, in milliseconds since 1970. */
  heard: number;
  private odd = 0;
  private stopWatch: () => void;

  constructor(
    private readonly server: GameServer,
    private readonly link: Link,
    /** By which the client has found the server. */
    readonly host: string,
    /** The client's address, over a network. */
    readonly from?: string,
  ) {
    this.heard = server.clock.now();
    this.stopWatch = server.clock.after(LOGIN_WITHIN, () => this.watch());
    link.onMessage = (frame) => this.receive(frame);
    link.onClose = () => {
      this.stopWatch();
      server.leave(this);
    };
  }

  private watch(): void {
    const left = this.player ? this.heard + SILENCE - this.server.clock.now() : 0;
    if (left <= 0) return this.close();
    this.stopWatch = this.server.clock.after(left, () => this.watch());
  }

  send(message: Outgoing): void {
    this.link.send(addressed(message.frame, this.host));
  }

  /** Another login takes the player over. The client stays away then: two pages would throw each other out for ever. */
  replace(): void {
    this.send(say('qecom', 'S2C_ForceQuit', { errCode: REPLACED }));
    this.close();
  }

  /** Nothing that still comes on it counts, whether the client hangs up or not. */
  close(): void {
    this.link.onMessage = null;
    this.link.close();
  }

  /** Hears nothing more, but may tell something until the client hangs up. */
  endSession(): void {
    this.link.onMessage = null;
    this.server.after(LEAVE_WITHIN, () => this.close());
  }

  private receive(frame: Frame): void {
    this.heard = this.server.clock.now();
    if (this.player) this.player.heardAt = this.heard;
    const isOdd = frame.length > LONGEST_FRAME || (!this.read(frame) && ++this.odd > MOST_ODD);
    if (!isOdd) return;
    this.server.log.info('a client that makes no sense was cut off');
    this.close();
  }

  /** False when nobody can make sense of the frame. It is dropped then. */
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
