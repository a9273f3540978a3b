import { director, loadFonts, offerFonts, openPage } from '#engine';
import fonts from '#generated/fonts.json';
import { listBundles } from '../bundles.ts';
import '../framework/index.ts';
import { res } from '../framework/res/res-root.ts';
import './boot/Boot.ts';
import './boot/Setup.ts';

/** Starts the program when the page is open. */
async function boot(): Promise<void> {
  listBundles();
  await Promise.all([loadFonts(fonts), openPage()]);
  void offerFonts(fonts);
  await res.loadBundle({ bundleName: 'RLogin' });
  await director.loadScene('start');
}

void boot();
