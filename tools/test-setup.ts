// Runs for every test file. All files of a worker share their modules, so what one leaves behind must go here.
import { afterEach, vi } from 'vitest';

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});
