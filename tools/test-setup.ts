// Runs before every test file, and cleans up after each test.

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
