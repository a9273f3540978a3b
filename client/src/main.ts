import { director, loadFonts, offerFonts, openPage } from '#engine';
import fonts from '#generated/fonts.json';
import { listBundles } from '../bundles.ts';
import '../framework/index.ts';
import { res } from '../framework/res/res-root.ts';
import { sleep } from '../framework/shared/utils/waiting.ts';
import './boot/Boot.ts';
import './boot/Setup.ts';

const PAUSE = 500;

/** The network may drop any file: what the start needs is asked for until it comes. */
async function insist(load: () => Promise<void>): Promise<void> {
  for (;;) {
    try {
      return await load();
    } catch (error) {
      console.error(error);
      await sleep(PAUSE);
    }
  }
}

/** The first scene loads while the page opens and the fonts of its texts come. */
async function boot(): Promise<void> {
  listBundles();
  const page = Promise.all([openPage(), insist(() => loadFonts(fonts))]);
  await Promise.all(['RLogin', 'common'].map((bundleName) => res.loadBundle({ bundleName })));
  await res.loadScene({ bundle: 'RLogin', sceneName: 'start' });
  await director.loadScene('start', page);
  void insist(() => offerFonts(fonts));
}

void boot();
