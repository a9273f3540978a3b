// Shares one browser and one server among all tests of a file.

import type { Browser } from 'playwright-core';
import { afterAll, beforeAll, onTestFinished } from 'vitest';
import { openBrowser } from './browser.ts';
import { openSite, type TestSite } from './site.ts';
import { Visitor } from './visitor.ts';

export let browser: Browser;
export let site: TestSite;

/** Opens both before the first test and closes them after the last one. */
export function openTogether(): void {
  beforeAll(async () => {
    site = await openSite();
    browser = await openBrowser();
  });

  afterAll(async () => {
    await browser?.close();
    site?.close();
  });
}

/** Opens a page that is closed at the end of the test. */
export async function arrive(): Promise<Visitor> {
  const visitor = await Visitor.arrive(browser, site.url);
  onTestFinished(() => visitor.leave());
  return visitor;
}
