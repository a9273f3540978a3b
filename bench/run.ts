// `npm run bench`: runs the benchmarks and prints one line per figure, `name: value`.

import type { Browser } from 'playwright-core';
import { openModule } from '../e2e/modules.ts';
import { longestTasks, Trace } from './trace.ts';
import './machine.ts';
import './protocol.ts';
import './accounts.ts';
import './rules.ts';
import './visit.ts';
import './leftovers.ts';
import './remains.ts';
import './boot.ts';
import './lobby.ts';
import './evening.ts';

const PAGES = ['drawing.ts', 'dialog.tsx', 'list.tsx', 'cards.ts', 'effects.ts', 'farm.ts', 'tables.ts'];
/** How often a benchmark is opened. Some pages are faster or slower as a whole each time, so the median of three counts. */
const OPENINGS: Readonly<Record<string, number>> = { 'drawing.ts': 3, 'farm.ts': 3 };

type Figures = Readonly<Record<string, number>>;

async function measure(file: string): Promise<Figures> {
  let trace: Trace | undefined;
  const prepare = async (browser: Browser): Promise<void> => void (trace = await Trace.begin(browser));
  const { page, errors, close } = await openModule(file, { width: 400, height: 300, prepare });
  try {
    await page.waitForFunction('window.figures', undefined, { timeout: 120_000 });
    const figures = (await page.evaluate('window.figures')) as Figures;
    return { ...figures, ...longestTasks(await trace!.end()) };
  } finally {
    for (const error of errors) console.error(error);
    await close();
  }
}

const middle = (values: readonly number[]): number => [...values].sort((a, b) => a - b)[values.length >> 1]!;

for (const name of PAGES) {
  const openings: Figures[] = [];
  while (openings.length < (OPENINGS[name] ?? 1)) openings.push(await measure(`bench/${name}`));
  for (const figure of Object.keys(openings[0]!))
    console.log(`${figure}: ${middle(openings.map((one) => one[figure]!)).toFixed(2)}`);
}
