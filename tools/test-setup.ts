// Runs for every test file, each of which has modules of its own; what a test leaves behind goes after it.

import { afterEach, beforeEach, vi } from 'vitest';
import { assets } from '#engine';
import { listBundles } from '#client/bundles.ts';
import { diskHost } from '#engine/assets/disk.ts';
import { closeStage, watchErrors } from '#engine/testing.ts';

assets.host = diskHost('generated/public');

beforeEach(listBundles);
beforeEach(watchErrors);

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  closeStage();
});
