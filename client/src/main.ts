import { director, loadFonts, offerFonts, openPage } from '#engine';
import fonts from '#generated/fonts.json';
import { listBundles } from '../bundles.ts';
import '../framework/index.ts';
import { res } from '../framework/res/res-root.ts';
import './boot/Boot.ts';
import './boot/Setup.ts';

/** Starts the program when the page is open and its first bundles and texts are there. */
async function boot(): Promise<void> {
  listBundles();
  const bundles = ['RLogin', 'common'].map((bundleName) => res.loadBundle({ bundleName }));
  await Promise.all([loadFonts(fonts), openPage(), ...bundles]);
  await director.loadScene('start');
  void offerFonts(fonts);
}

void boot();
