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

const PAUSE = 500;

/** The network may drop any file: what the start needs is asked for until it comes. */
async function insist(load: () => Promise<void>): Promise<void> {
  for (;;) {
    try {
      return await load();
    } catch (error) {
      log.error(error);
      await sleep(PAUSE);
    }
  }
}

/** What the page itself shows until the first picture. */
const sign = document.getElementById('wait');

/** Some browsers cannot draw the game at all: the player hears what to do. */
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

/** The first scene loads while the page opens and the fonts of its texts come. */
async function boot(): Promise<void> {
  listBundles();
  events.once('FILE_MISSING', () => sign?.append('网络不稳定，正在重新加载'));
  const page = Promise.all([openStage(), insist(() => loadFonts(fonts.first))]);
  await Promise.all(['RLogin', 'common'].map((bundleName) => res.loadBundle({ bundleName })));
  await res.loadScene({ bundle: 'RLogin', sceneName: 'start' });
  await director.loadScene('start', page);
  requestAnimationFrame(() => sign?.remove());
  await isPastLogin();
  // Half a megabyte, which lets pass what the player waits for.
  await insist(() => assets.host.warm(fonts.later));
  await insist(() => loadFonts(fonts.later));
  await insist(() => offerFonts(fonts));
}

/** Or in front of a dialog: the login's own texts need few characters. */
const isPastLogin = (): Promise<void> =>
  new Promise((done) => {
    for (const event of ['LOGIN_LEFT', 'LOGIN_COVERED'] as const) events.once(event, done);
  });

if (import.meta.env.DEV) void import('./boot/returnToScreen.ts').then(({ returnToScreen }) => returnToScreen());
boot().catch((error: unknown) => log.error(error));
