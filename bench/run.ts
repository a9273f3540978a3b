// Prints one line for each figure: `name: value`.

import { openModule } from '../e2e/modules.ts';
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
for (const file of PAGES.map((name) => `bench/${name}`)) {
  const { page, errors, close } = await openModule(file, { width: 400, height: 300 });
  try {
    await page.waitForFunction('window.figures', undefined, { timeout: 120_000 });
    const figures = (await page.evaluate('window.figures')) as Record<string, number>;
    for (const [name, value] of Object.entries(figures)) console.log(`${name}: ${value.toFixed(2)}`);
  } finally {
    for (const error of errors) console.error(error);
    await close();
  }
}
