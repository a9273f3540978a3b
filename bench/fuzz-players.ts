// PLAYERS test clients, 100 by default, play every card game on real connections in real time for MINUTES, five by default.

import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { monitorEventLoopDelay } from 'node:perf_hooks';
import { setTimeout as rest } from 'node:timers/promises';
import { AccountsFile } from '../server/database.ts';
import { serve } from '../server/host.ts';
import { silentLog } from '../server/log.ts';
import { openServer } from '../server/open.ts';
import { RANKED, ROOMS } from '../server/rooms.ts';
import { usedMemory } from './memory.ts';
import { remoteGuests } from './RemoteGuest.ts';

const PLAYERS = Number(process.env.PLAYERS ?? 100);
const MINUTES = Number(process.env.MINUTES ?? 5);
/** How often the memory is measured, and how much it may grow since the second time. */
const PARTS = 10;
const GROWTH = 1.25;
const LONGEST_HAND_MINUTES = 4;

const games = [RANKED, ...ROOMS.filter(({ gameType }) => gameType % 10 === 0)];
const errors: string[] = [];
const note = (text: string, cause?: unknown): void =>
  void errors.push(cause instanceof Error ? `${text}: ${cause.stack}` : text);

const folder = mkdtempSync(path.join(tmpdir(), 'fuzz-'));
const database = new AccountsFile(path.join(folder, 'accounts.db'));
const server = openServer({ database, log: { ...silentLog, error: note } });
const site = await serve(server, { files: 'dist/client', port: 0 });
const Player = remoteGuests(server, site.url, note);

const delay = monitorEventLoopDelay();
delay.enable();
const end = Date.now() + MINUTES * 60_000;
const guests = Array.from({ length: PLAYERS }, (_, i) => new Player(server, `fuzz ${i}`));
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
if (idle > 0 && MINUTES >= LONGEST_HAND_MINUTES) note(`${idle} players finished no hand`);
if (hands === 0) note('nobody finished a hand: give the players more MINUTES');
if (Math.min(...samples.slice(-2)) > samples[1]! * GROWTH) note('the memory grows');
for (const error of new Set(errors)) console.error(error);
console.log(`${PLAYERS} players, ${MINUTES} min: ${hands} hands, ${errors.length} errors`);
console.log(
  `memory in MB: ${samples.map(Math.round).join(', ')}; timers late by ${late.toFixed(0)} ms at most in 99 of 100`,
);
process.exitCode = errors.length > 0 ? 1 : 0;
