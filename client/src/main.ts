import { loadFonts, offerFonts } from '#engine';
import fonts from '#generated/fonts.json';
import { listBundles } from '../bundles.ts';
import '../framework/index.ts';

/** Starts the program when the page is open. */
async function boot(): Promise<void> {
  listBundles();
  await loadFonts(fonts);
  void offerFonts(fonts);
}

void boot();
