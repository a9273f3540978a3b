// Runs for every test file. All files of a worker share their modules, so what one leaves behind must go here.
import { afterEach, beforeEach, vi } from 'vitest';
import { closeStage, watchErrors } from '#client/engine/testing.ts';

beforeEach(watchErrors);

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  closeStage();
});
