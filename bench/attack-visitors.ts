// Players who log in, play and leave while the server is attacked. At the end they report the delays that they noticed.

import { setTimeout as rest } from 'node:timers/promises';
import { Caller, type Line } from './Caller.ts';

const [, , url = '', until = '0'] = process.argv;
const end = Number(until);
/** Milliseconds that a player stays, and between two requests. */
const [STAY_MS, PAUSE_MS] = [2000, 50];

export interface Notes {
  /** The longest delay of an answer, a login and a hand, in milliseconds. */
  answer: number;
  login: number;
  hand: number;
  logins: number;
  refused: number;
}
const notes: Notes = { answer: 0, login: 0, hand: 0, logins: 0, refused: 0 };

async function timed<T>(kind: 'answer' | 'login' | 'hand', work: Promise<T | null>): Promise<T | null> {
  const start = performance.now();
  const result = await work;
  if (result === null) notes.refused++;
  notes[kind] = Math.max(notes[kind], performance.now() - start);
  return result;
}

async function sitDown(line: Line): Promise<void> {
  if (line.last('nuvocom', 'S2C_ROOM_ID')?.state === 1) return;
  line.send('nuvoRank', 'C2S_MATCH', { type: 10 });
  await timed('hand', line.hear('common', 'S2C_START_GAME'));
}

async function visit(account: string): Promise<void> {
  const caller = new Caller(url);
  while (Date.now() < end) {
    notes.logins++;
    const line = await timed('login', caller.arrive(account));
    if (!line) continue;
    const game = sitDown(line);
    for (const stop = Date.now() + STAY_MS; Date.now() < stop; await rest(PAUSE_MS)) {
      line.send('qecom', 'C2S_SysHeartBeat', {});
      await timed('answer', line.hear('qecom', 'S2C_SysHeartBeat'));
    }
    await game;
    line.socket.terminate();
  }
}

await Promise.all(Array.from({ length: 5 }, (_, number) => visit(`visitor ${number}`)));
process.send!(notes);
process.exit(0);
