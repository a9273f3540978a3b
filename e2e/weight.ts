import type { Page } from 'playwright-core';
import type { Visitor } from './visitor.ts';

/** A cheap phone loads the smaller pictures, a laptop the larger ones. */
export const DEVICES = {
  laptop: { viewport: { width: 1440, height: 900 }, deviceScaleFactor: 2, hasTouch: true },
  'cheap phone': { viewport: { width: 800, height: 360 }, deviceScaleFactor: 2, hasTouch: true },
};

/** Performance marks of a first visit. */
const MARKS = { 'first screen': 'stage', lobby: 'arrived' };

const readWeight = (page: Page, mark: string): Promise<number> =>
  page.evaluate((name) => {
    const end = performance.getEntriesByName(name)[0]!.startTime;
    const files = performance.getEntriesByType('resource') as PerformanceResourceTiming[];
    return files.reduce((sum, file) => sum + (file.responseEnd <= end ? file.transferSize : 0), 0);
  }, mark);

/** Opens the lobby as a new player. Returns the bytes loaded until each mark. */
export async function weigh(visitor: Visitor): Promise<Record<keyof typeof MARKS, number>> {
  const { page } = visitor;
  await page.addInitScript(() => performance.setResourceTimingBufferSize(10_000));
  await visitor.enter();
  await visitor.reachLobby();
  await page.waitForFunction(() => performance.getEntriesByName('arrived').length > 0);
  return { 'first screen': await readWeight(page, MARKS['first screen']), lobby: await readWeight(page, MARKS.lobby) };
}
