// An accounts file with very many accounts.

import fs from 'node:fs';
import { Guest } from '../server/guest.ts';
import { MemoryJournal } from '../server/journal.ts';
import { lineOf, partsOf } from '../server/lines.ts';
import { openServer } from '../server/open.ts';

export const FIRST = 100_001;

/** What a player has after the first look into lobby and farm, for each account. */
export function writeCrowd(file: string, accounts: number): void {
  const journal = new MemoryJournal();
  const server = openServer({ journal });
  const guest = new Guest(server, 'NAME');
  guest.call('VizWx.init');
  guest.send('manage_hall_cmd', 'C2S_MODIFY_MANAGE_NAME', { type: 3, name: 'NAME' });
  // What he still waits for would keep this process alive.
  server.close();
  const sections = new Map<string, string>();
  for (const line of journal.lines.map((text) => Buffer.from(text))) {
    for (const { section, from, to } of partsOf(line)) sections.set(section, line.toString('utf8', from, to));
  }
  const to = fs.openSync(file, 'w');
  for (let uid = FIRST; uid < FIRST + accounts; uid++) {
    const changes = [...sections].map(([section, text]) => ({
      uid,
      section,
      text: text.replaceAll('NAME', `豆友${uid}`),
    }));
    fs.writeSync(to, `${lineOf(Date.now(), changes)}\n`);
  }
  fs.closeSync(to);
}
