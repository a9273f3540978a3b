// A player on a real connection who plays hand after hand like a bot, and reports what goes wrong.

import { setTimeout as rest } from 'node:timers/promises';
import { WebSocket } from 'ws';
import type { Link } from '#protocol/link.ts';
import type { Message } from '#protocol/messages.ts';
import { Guest } from '../server/guest.ts';
import { give, ON_THE_WIRE, take } from '../server/purse.ts';
import { moneyOf, type Room } from '../server/rooms.ts';
import type { GameServer } from '../server/server.ts';
import { adviceFor, sendAct } from '../server/tables/testing.ts';
import { addressOf } from './Caller.ts';

const HEARTBEAT_MS = 4000;
/** How often the player looks at the table, in milliseconds. */
const LOOK_EVERY_MS = 250;
/** Each player's money at the start of a hand: enough for the room, but not too much for it. */
const PURSE = 100_000;
const END = /S2C_END_[A-Z]+_GAME$/;
/** Each player has an IP address of their own, as players at the same address don't meet on a shared server. */
const [FIRST, MACHINES] = [20, 200];

export type RemoteGuest = InstanceType<ReturnType<typeof remoteGuests>>;

/** Players of this server at its address. `note` is called for everything that should not happen. */
export function remoteGuests(server: GameServer, url: string, note: (text: string, cause?: unknown) => void) {
  return class RemoteGuest extends Guest {
    hands = 0;
    private isLeaving = false;
    private isAsked = false;
    /** The last known amount of the money at stake. */
    private money = 0;

    override enter(): void {
      const localAddress = addressOf(FIRST + (this.uid % MACHINES));
      const socket = new WebSocket(`${url.replace('http', 'ws')}game`, { localAddress });
      const link: Link = {
        send: (frame) => socket.send(frame),
        close: () => socket.close(),
        onOpen: null,
        onMessage: null,
        onClose: null,
      };
      socket.on('open', () => this.greet(link));
      socket.on('message', (frame) => this.hear(frame as Buffer));
      socket.on('error', (error) => note(`connection of ${this.account}`, error));
      socket.on('close', () => {
        if (!this.isLeaving) note(`${this.account} lost the connection`);
      });
    }

    async play(room: Room, end: number): Promise<void> {
      while (!this.last('nuvocom', 'S2C_ROOM_ID')) await rest(LOOK_EVERY_MS);
      for (let beat = 0; Date.now() < end; await rest(LOOK_EVERY_MS)) {
        if (Date.now() >= beat) {
          this.send('qecom', 'C2S_SysHeartBeat', {});
          beat = Date.now() + HEARTBEAT_MS;
        }
        this.look(room);
      }
      this.isLeaving = true;
      this.leave();
    }

    private kept(room: Room): number {
      return server.run(() => this.player.data('purse')[moneyOf(room)]);
    }

    private hearOfMoney(room: Room): void {
      for (const { name, data } of this.heard) {
        if (name !== 'common S2C_UPDATE_MONEY') continue;
        const { uid, type, money } = data as Message<'common', 'S2C_UPDATE_MONEY'>;
        if (uid === this.uid && type === ON_THE_WIRE[moneyOf(room)]) this.money = money;
      }
    }

    private sitDown(room: Room): void {
      const kept = this.kept(room);
      if (this.hands > 0 && this.money !== kept) note(`${this.account} lost count of its money`);
      const more = PURSE - kept;
      server.run(() => {
        if (more > 0) give(this.player, { [moneyOf(room)]: more });
        else take(this.player, { [moneyOf(room)]: -more });
      });
      this.send('nuvoRank', 'C2S_MATCH', { type: room.gameType });
    }

    /** Handles new messages and acts on them. */
    private look(room: Room): void {
      this.hearOfMoney(room);
      const news = this.heard;
      this.forget();
      if (news.some(({ name }) => END.test(name))) {
        this.hands++;
        this.isAsked = false;
      } else if (!this.isAsked) {
        this.isAsked = true;
        this.sitDown(room);
      }
      if (news.some(({ name, data }) => name === 'common S2C_CARDS_OUT' && (data as { tzz: number }).tzz === -1)) {
        note(`${this.account} was refused a play`);
      }
      const advice = adviceFor(server, this.uid);
      if (advice) sendAct(this, advice);
    }
  };
}
