/** Tracks whether the owner has ended. Each subclass adds one kind of resource; dispose releases them in reverse order. */
export class RetainerCore {
  disposed = false;
  private endings: (() => void)[] | undefined;

  /** Adds a release function for a resource that was acquired elsewhere. */
  atEnd(release: () => void): void {
    if (this.disposed) release();
    else (this.endings ??= []).push(release);
  }

  /** Makes a disposed retainer usable again, for owners that are reused. */
  reset(): void {
    this.disposed = false;
  }

  /** Sets the flag last, so that resources acquired during dispose are still released. */
  dispose(): void {
    for (const release of this.endings?.splice(0) ?? []) release();
    this.disposed = true;
  }
}
