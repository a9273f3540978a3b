import { listBundles } from '../bundles.ts';

/** Starts the program when the page is open. */
async function boot(): Promise<void> {
  listBundles();
  await document.fonts.ready;
}

void boot();
