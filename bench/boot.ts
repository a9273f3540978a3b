// Measures the start of the game: from opening the page to the first screen, the login and the lobby, with the program's own
// times by phase.

import { openBrowser } from '../e2e/browser.ts';
import { Visitor } from '../e2e/visitor.ts';
import { openSite } from './site.ts';

const VISITS = 5;
const PHASE = /^\[PM(?::Boot)?\] (\S.*?) (\d+) ms$/;
// The fastest run counts, as other programs on the machine only add time.
const fastest = (values: number[]): number => Math.round(Math.min(...values));

const site = await openSite();
const browser = await openBrowser();
const times = new Map<string, number[]>();
const note = (name: string, value: number): void => void times.set(name, [...(times.get(name) ?? []), value]);
try {
  // The first visit fills the browser's caches and is not measured.
  for (let visit = 0; visit <= VISITS; visit++) {
    const visitor = await Visitor.arrive(browser, site.url);
    const phases: [string, number][] = [];
    visitor.page.on('console', (message) => {
      const [, name, time] = PHASE.exec(message.text()) ?? [];
      if (name) phases.push([name, Number(time)]);
    });
    await visitor.enter();
    await visitor.reachLobby();
    await visitor.page.waitForFunction("performance.getEntriesByName('arrived').length > 0");
    const marks = await visitor.page.evaluate(() => {
      const at = (name: string): number => performance.getEntriesByName(name)[0]!.startTime;
      return { stage: at('stage'), entered: at('entered'), login: at('login'), lobby: at('arrived') };
    });
    await visitor.leave();
    if (visit === 0) continue;
    // The time that the player takes to log in is left out.
    note('page opened to first screen, ms', marks.stage);
    note('page opened to login scene, ms', marks.stage + marks.login - marks.entered);
    note('login scene to lobby, ms', marks.lobby - marks.login);
    for (const [name, time] of phases) if (name !== '首场景启动') note(`boot, ${name}, ms`, time);
  }
  for (const [name, values] of times) console.log(`${name}: ${fastest(values)}`);
} finally {
  await browser.close();
  site.close();
}
