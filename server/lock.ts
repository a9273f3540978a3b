import { createHash } from 'node:crypto';
import fs from 'node:fs';
import net from 'node:net';
import os from 'node:os';
import path from 'node:path';
import { attempt } from './host.ts';

const answers = (place: string): Promise<boolean> =>
  new Promise((done) => {
    const caller = net.connect(place, () => {
      caller.destroy();
      done(true);
    });
    caller.on('error', () => done(false));
  });

/**
 * Keeps other servers off the file for as long as this process lives. False when one has it already. A socket does it,
 * because a process that dies cannot leave one that still answers.
 */
export async function lock(file: string): Promise<boolean> {
  const name = `village-${createHash('md5').update(path.resolve(file)).digest('hex')}`;
  const place = process.platform === 'win32' ? `\\\\.\\pipe\\${name}` : path.join(os.tmpdir(), name);
  const guard = net.createServer((visitor) => visitor.destroy()).unref();
  if ((await attempt(guard, { path: place })) === null) return true;
  if (await answers(place)) return false;
  fs.rmSync(place, { force: true });
  const error = await attempt(guard, { path: place });
  if (error) throw error;
  return true;
}
