// Players at real connections to a server of this process, all at once and in real time: PLAYERS of them, 100 by default,
// for MINUTES, by default five. They play every game, hand after hand, on this machine alone.
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { monitorEventLoopDelay } from 'node:perf_hooks';
import { setTimeout as rest } from 'node:timers/promises';
import { setFlagsFromString } from 'node:v8';
import { runInNewContext } from 'node:vm';
import { WebSocket } from 'ws';
import type { Link } from '../client/protocol/link.ts';
import type { Message } from '../client/protocol/messages.ts';
import { Guest } from '../server/guest.ts';
import { serve } from '../server/host.ts';
import { FileJournal } from '../server/journal.ts';
import { openServer } from '../server/open.ts';
import { give, ON_THE_WIRE, take } from '../server/purse.ts';
import { moneyOf, RANKED, ROOMS, type Room } from '../server/rooms.ts';
import { adviceFor, sendAct } from '../server/tables/testing.ts';

const PLAYERS = Number(process.env.PLAYERS ?? 100);
const MINUTES = Number(process.env.MINUTES ?? 5);
const BEAT = 4000;
/** Milliseconds in which a player looks at the table again. */
const GLANCE = 250;
/** What each player has at the start of a hand: enough for the room, and not too much. */
const PURSE = 100_000;
/** How often the memory is measured, and what it may reach, compared with the second time. */
const PARTS = 10;
const GROWTH = 1.25;
/** Minutes. */
const LONGEST_HAND = 4;
const END = /S2C_END_[A-Z]+_GAME$/;

const games = [RANKED, ...ROOMS.filter(({ gameType }) => gameType % 10 === 0)];
const errors: string[] = [];
const note = (text: string, cause?: unknown): void =>
  void errors.push(cause instanceof Error ? `${text}: ${cause.stack}` : text);

const folder = mkdtempSync(path.join(tmpdir(), 'soak-'));
const journal = new FileJournal(path.join(folder, 'accounts.jsonl'));
const server = openServer({ journal, log: { info() {}, error: note } });
const site = await serve(server, { files: 'dist/client', port: 0 });

class RemoteGuest extends Guest {
  hands = 0;
  private isLeaving = false;
  private isAsked = false;
  /** What it last heard of the money that it plays for. */
  private money = 0;

  override enter(): void {
    const socket = new WebSocket(`${site.url.replace('http', 'ws')}game`);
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
    while (!this.last('nuvocom', 'S2C_ROOM_ID')) await rest(GLANCE);
    for (let beat = 0; Date.now() < end; await rest(GLANCE)) {
      if (Date.now() >= beat) {
        this.send('qecom', 'C2S_SysHeartBeat', {});
        beat = Date.now() + BEAT;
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

  /** Hears the news, and acts on them. */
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
}

setFlagsFromString('--expose-gc');
const collect = runInNewContext('gc') as () => void;
const usedMemory = (): number => {
  collect();
  return process.memoryUsage().heapUsed / 2 ** 20;
};

const delay = monitorEventLoopDelay();
delay.enable();
const end = Date.now() + MINUTES * 60_000;
const guests = Array.from({ length: PLAYERS }, (_, i) => new RemoteGuest(server, `soak ${i}`));
const playing = Promise.all(guests.map((guest, i) => guest.play(games[i % games.length]!, end)));
const samples: number[] = [];
for (let part = 1; part <= PARTS; part++) {
  await rest((MINUTES * 60_000) / PARTS);
  samples.push(usedMemory());
}
await playing;
site.close();
rmSync(folder, { recursive: true });

const hands = guests.reduce((sum, guest) => sum + guest.hands, 0);
const late = delay.percentile(99) / 1e6;
const idle = guests.filter((guest) => guest.hands === 0).length;
if (idle > 0 && MINUTES >= LONGEST_HAND) note(`${idle} players finished no hand`);
if (Math.min(...samples.slice(-2)) > samples[1]! * GROWTH) note('the memory grows');
for (const error of new Set(errors)) console.error(error);
console.log(`${PLAYERS} players, ${MINUTES} min: ${hands} hands, ${errors.length} errors`);
console.log(
  `memory in MB: ${samples.map(Math.round).join(', ')}; timers late by ${late.toFixed(0)} ms at most in 99 of 100`,
);
process.exitCode = errors.length > 0 ? 1 : 0;
