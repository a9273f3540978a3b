// Writes a database with very many accounts, for benchmarks.

import { AccountsDatabase, AccountsFile } from '../server/database.ts';
import { Guest } from '../server/guest.ts';
import { openServer } from '../server/open.ts';

export const FIRST = 100_001;

/** Gives each account what a player has after opening lobby and farm once. */
export function writeCrowd(file: string, accounts: number): void {
  const database = new AccountsDatabase();
  const server = openServer({ database });
  const guest = new Guest(server, 'NAME');
  guest.call('VizWx.init');
  guest.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name: 'NAME' });
  // Its pending timers would keep this process alive.
  server.close();
  const sections = database.sql.prepare('SELECT section, content FROM sections').all() as Record<string, string>[];
  const crowd = new AccountsFile(file);
  crowd.transaction(() => {
    const put = crowd.sql.prepare('INSERT INTO sections VALUES (?, ?, ?)');
    for (let uid = FIRST; uid < FIRST + accounts; uid++) {
      for (const { section, content } of sections) put.run(uid, section, content!.replaceAll('NAME', `豆友${uid}`));
    }
  });
  crowd.close();
}
