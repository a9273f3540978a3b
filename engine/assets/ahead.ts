// The queue of preloaded files: a few at a time, so that the network stays free for files that are needed now.

/** The priority of each kind, and how many of them load at once. */
const PRESETS: Readonly<Record<string, { priority: number; atOnce: number }>> = {
  secondary: { priority: -1, atOnce: 10 },
  preload: { priority: -10, atOnce: 5 },
};

interface Job {
  readonly preset: { priority: number; atOnce: number };
  readonly start: () => Promise<void>;
}

export class AheadOfNeed {
  private waiting: Job[] = [];
  private running = 0;

  add(fetching: () => Promise<void>, preset = 'preload'): Promise<void> {
    return new Promise((resolve, reject) => {
      const start = () => fetching().then(resolve, reject);
      this.waiting.push({ preset: PRESETS[preset] ?? PRESETS['preload']!, start });
      this.waiting.sort((a, b) => b.preset.priority - a.preset.priority);
      this.next();
    });
  }

  private next(): void {
    const [first] = this.waiting;
    if (!first || this.running >= first.preset.atOnce) return;
    this.waiting.shift();
    this.running++;
    void first.start().then(() => {
      this.running--;
      this.next();
    });
  }
}
