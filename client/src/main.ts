import { assets, director, loadFonts, offerFonts, openPage } from '#engine';
import { logger } from '#engine/log.ts';
import fonts from '#generated/fonts.json';
import { listBundles } from '../bundles.ts';
import { events } from '../framework/event/event-hub.ts';
import '../framework/index.ts';
import { res } from '../framework/res/res-root.ts';
import { sleep } from '../framework/shared/utils/waiting.ts';
import './boot/Boot.ts';
import './boot/Setup.ts';

const log = logger('boot');

const RETRY_DELAY_MS = 500;

/** Retries until the load succeeds: nothing can start without these files. */
async function retryUntilDone(load: () => Promise<void>): Promise<void> {
  for (;;) {
    try {
      return await load();
    } catch (error) {
      log.error(error);
      await sleep(RETRY_DELAY_MS);
    }
  }
}

/** The loading message of the page itself. */
const sign = document.getElementById('wait');

/** Opens the canvas. Some browsers can't draw the game; then the page explains what to do. */
async function openStage(): Promise<void> {
  try {
    await openPage();
  } catch (error) {
    sign?.replaceChildren(
      '这个浏览器画不出游戏画面。请在它的设置里打开“硬件加速”，再重新打开本页，或者换一个新的浏览器。',
    );
    throw error;
  }
}

/** Loads the first scene while the page opens and its fonts load. */
async function boot(): Promise<void> {
  listBundles();
  events.once('FILE_MISSING', () => sign?.append('网络不稳定，正在重新加载'));
  const page = Promise.all([openStage(), retryUntilDone(() => loadFonts(fonts.first))]);
  await Promise.all(['RLogin', 'common'].map((bundleName) => res.loadBundle({ bundleName })));
  await res.loadScene({ bundle: 'RLogin', sceneName: 'start' });
  await director.loadScene('start', page);
  requestAnimationFrame(() => sign?.remove());
  await isPastLogin();
  // Half a megabyte: download it with low priority.
  await retryUntilDone(() => assets.host.warm(fonts.later));
  await retryUntilDone(() => loadFonts(fonts.later));
  await retryUntilDone(() => offerFonts(fonts));
}

/** The login screen needs only few characters; load the full fonts once it has been left or a dialog covers it. */
const isPastLogin = (): Promise<void> =>
  new Promise((done) => {
    for (const event of ['LOGIN_LEFT', 'LOGIN_COVERED'] as const) events.once(event, done);
  });

if (import.meta.env.DEV) void import('./boot/returnToScreen.ts').then(({ returnToScreen }) => returnToScreen());
boot().catch((error: unknown) => log.error(error));
