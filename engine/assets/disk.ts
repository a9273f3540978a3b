// The asset host of tests: reads the built files in Node. Pictures aren't decoded, since manifests have their sizes.

import fs from 'node:fs';
import type { AssetHost } from './host.ts';

export const diskHost = (root: string): AssetHost => ({
  density: 1,
  // Synchronous, since tests stop the clock that asynchronous reads need.
  async read(address) {
    return new Uint8Array(fs.readFileSync(`${root}/${address}`)).buffer;
  },
  async picture() {
    return { source: null, width: 96, height: 96 };
  },
  async warm() {},
});
