// Reads the built files in Node. Pictures are never decoded: their sizes stand in the manifests.

import fs from 'node:fs';
import type { AssetHost } from './host.ts';

export const diskHost = (root: string): AssetHost => ({
  density: 1,
  // Promises of the file system would need the real clock, which tests stop.
  async read(address) {
    return new Uint8Array(fs.readFileSync(`${root}/${address}`)).buffer;
  },
  async picture() {
    return { source: null, width: 96, height: 96 };
  },
  async warm() {},
});
