import { director, loadFonts, offerFonts, openPage } from '#engine';
import fonts from '#generated/fonts.json';
import { listBundles } from '../bundles.ts';
import '../framework/index.ts';
import { res } from '../framework/res/res-root.ts';
import './boot/Boot.ts';
import './boot/Setup.ts';

/** The first scene loads while the page opens and the fonts of its texts come. */
async function boot(): Promise<void> {
  listBundles();
  const page = Promise.all([openPage(), loadFonts(fonts)]);
  await Promise.all(['RLogin', 'common'].map((bundleName) => res.loadBundle({ bundleName })));
  await director.loadScene('start', page);
  void offerFonts(fonts);
}

void boot();
