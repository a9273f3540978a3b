// Runs for every test file. All files of a worker share their modules, so what one leaves behind must go here.
import { afterAll, afterEach, beforeAll, beforeEach, vi } from 'vitest';
import { listBundles } from '#client/bundles.ts';
import { diskHost } from '#client/engine/assets/disk.ts';
import { closeStage, watchErrors } from '#client/engine/testing.ts';
import { apc } from '#client/framework/apc.ts';
import { assets } from '#engine';

assets.host = diskHost('generated/public');

// What a file puts into the registry in place of the program's own members, or takes out of it, ends with the file.
let members: PropertyDescriptorMap = {};
beforeAll(() => void (members = Object.getOwnPropertyDescriptors(apc)));
afterAll(() => void Object.defineProperties(apc, members));

beforeEach(listBundles);
beforeEach(watchErrors);

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  closeStage();
});
