import { logger } from '#engine/log.ts';

const log = logger('framework');

/** Holds the function that cancels the current operation. */
export class Canceller {
  private canceller: (() => void) | null = null;

  setCanceller(canceller: () => void): void {
    this.canceller = canceller;
  }

  clearCanceller(): void {
    this.canceller = null;
  }

  cancel(): void {
    if (this.canceller) this.canceller();
    else log.error('未正确设置取消器函数');
  }
}
