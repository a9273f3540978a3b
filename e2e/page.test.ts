import { expect, onTestFinished, test } from 'vitest';
import { openBrowser } from './browser.ts';
import { openSite } from './site.ts';

test('opens the page without errors, with headers that block foreign scripts', async () => {
  const site = await openSite();
  const browser = await openBrowser();
  onTestFinished(async () => {
    await browser.close();
    site.close();
  });
  const page = await browser.newPage();
  const errors: string[] = [];
  page.on('pageerror', (error) => errors.push(String(error)));
  page.on('console', (message) => {
    if (message.type() === 'error') errors.push(message.text());
  });
  const answer = await page.goto(site.url);
  await page.waitForLoadState('networkidle');
  expect(await page.title()).toBe('豆豆村');
  expect(errors).toEqual([]);
  expect(answer!.headers()).toMatchObject({
    'content-security-policy': expect.stringMatching(/^script-src 'self' 'unsafe-eval' 'sha256-[^']+'; /),
    'x-content-type-options': 'nosniff',
  });
});
