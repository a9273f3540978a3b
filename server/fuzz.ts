// Sends random and damaged requests to a server and checks that no handler fails on them.

import { damage, fill, type Random } from '#protocol/damage.ts';
import { SteppedClock } from './clock.ts';
import { AccountsDatabase } from './database.ts';
import { Guest } from './guest.ts';
import { silentLog } from './log.ts';
import { allCommands, requestOf } from './messages.ts';
import { openServer } from './open.ts';
import type { Player } from './player.ts';

const REQUESTS = [...allCommands].filter(([, { name }]) => name.startsWith('C2'));
/** A request of a random kind with odd values, sometimes damaged. */
export function oddRequest(random: Random, id: number): Uint8Array {
  const [cmd, { type }] = REQUESTS[Math.floor(random() * REQUESTS.length)]!;
  const frame = requestOf(cmd, type.encode(fill(type, random)).finish(), random() < 0.2 ? id : 0);
  return random() < 0.5 ? frame : damage(frame, random);
}

/** Frames between two checks of the player's state. */
const ROUND = 100;

/** Returns the errors that the server logged. A request may be refused, but no handler may throw. */
export function fuzzServer(frames: number, random: Random): string[] {
  const errors: string[] = [];
  const clock = new SteppedClock();
  const log = { ...silentLog, error: (text: string, cause?: unknown) => void errors.push(`${text}: ${String(cause)}`) };
  const server = openServer({ clock, log, random });
  let guest = new Guest(server, 'fuzz');
  for (let sent = 0; sent < frames; sent++) {
    guest.throwFrame(oddRequest(random, sent));
    clock.advance(100);
    if (sent % ROUND > 0) continue;
    guest = new Guest(server, 'fuzz');
    errors.push(...oddities(guest));
  }
  return errors;
}

/** A copy with `number` in place of every number. */
function renumbered(value: unknown, number: number): unknown {
  if (typeof value === 'number') return number;
  if (Array.isArray(value)) return value.map((one) => renumbered(one, number));
  if (!value || typeof value !== 'object') return value;
  return Object.fromEntries(Object.entries(value).map(([key, one]) => [key, renumbered(one, number)]));
}

/** Requests sent of each kind, and by how many characters the second half of them may make the account longer. */
const [OF_A_KIND, LONGER] = [100, 300];

/** Returns the requests that make the account longer each time. A full account could keep nothing more. */
export function growingRequests(random: Random): string[] {
  const database = new AccountsDatabase();
  const guest = new Guest(openServer({ clock: new SteppedClock(), database, random }), 'fuzz');
  guest.send('manage_hall_cmd', 'C2S_MANOR', { name: '桃花源' });
  const size = database.sql.prepare('SELECT sum(length(content)) AS size FROM sections');
  const written = (): number => (size.get() as { size: number }).size;
  return REQUESTS.filter(([cmd, { name, type }]) => {
    if (/Log(in|out)$/.test(name)) return false;
    let half = 0;
    for (let sent = 1; sent <= OF_A_KIND; sent++) {
      const fields = renumbered(fill(type, random), 1e9 + sent) as object;
      guest.throwFrame(requestOf(cmd, type.encode(fields).finish(), 0));
      if (sent === OF_A_KIND / 2) half = written();
    }
    return written() - half > LONGER;
  }).map(([, { name }]) => name);
}

/** Returns what is wrong with the player's state: it must be sound whatever a client sends. */
function oddities(guest: Guest): string[] {
  if (!guest.last('common', 'S2C_USER_INFO')) return ['no greeting after the login'];
  return oddAmounts(guest.player);
}

export function oddAmounts(player: Player): string[] {
  const purse = Object.entries(player.server.run(() => ({ ...player.data('purse') })));
  return purse
    .filter(([, amount]) => !Number.isSafeInteger(amount) || amount < 0)
    .map(([money, amount]) => `${amount} ${money}`);
}
