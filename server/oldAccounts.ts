// Reads the accounts file of earlier versions, which has a line for each change. It is imported once and never changed.

import fs from 'node:fs';
import type { AccountsDatabase } from './database.ts';
import type { Log } from './log.ts';

const BREAK = 10;
/** In place of a section's name: the account's whole content follows, and earlier lines about it are obsolete. */
const ANEW = '';

/** [checksum, time, uid, section, content, uid, section, content, …]; the oldest ones are [[uid, section, content], …]. */
function read(line: string): { time: number; changes: unknown[] } {
  const content = JSON.parse(line) as unknown[];
  return Array.isArray(content[0])
    ? { time: 0, changes: content.flat() }
    : { time: Number(content[1]), changes: content.slice(2) };
}

export function takeOver({ sql }: AccountsDatabase, name: string, log: Log): void {
  const put = sql.prepare('REPLACE INTO sections VALUES (?, ?, ?)');
  const forget = sql.prepare('DELETE FROM sections WHERE uid = ?');
  const bytes = fs.readFileSync(name);
  let [latest, damaged] = [0, 0];
  // Anything after the last line break is incomplete: the server stopped while writing it.
  for (let from = 0, end = bytes.indexOf(BREAK); end >= 0; from = end + 1, end = bytes.indexOf(BREAK, from)) {
    try {
      const { time, changes } = read(bytes.toString('utf8', from, end));
      latest = Math.max(latest, time);
      for (let i = 0; i < changes.length; i += 3) {
        const [uid, section, content] = changes.slice(i) as [number, string, object];
        if (section === ANEW) forget.run(uid);
        else put.run(uid, section, JSON.stringify(content));
      }
    } catch {
      damaged++;
    }
  }
  sql.prepare('UPDATE state SET time = ?, date = ?').run(latest, Math.round(fs.statSync(name).mtimeMs));
  log.info(`Imported the accounts of ${name}; the file is no longer needed`);
  if (damaged > 0) log.error(`Skipped ${damaged} damaged lines`);
}
