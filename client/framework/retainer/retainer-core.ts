/** Knows whether its owner has ended. What the classes above it add is released step by step, the last added first. */
export class RetainerCore {
  disposed = false;
  private endings: (() => void)[] | undefined;

  /** For what its owner acquires somewhere else. */
  atEnd(release: () => void): void {
    if (this.disposed) release();
    else (this.endings ??= []).push(release);
  }

  /** Opens it again, for owners that are used several times. */
  reset(): void {
    this.disposed = false;
  }

  /** The flag comes last: what is acquired on the way is still released by a later step. */
  dispose(): void {
    for (const release of this.endings?.splice(0) ?? []) release();
    this.disposed = true;
  }
}
