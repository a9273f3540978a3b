import { logger } from '#engine/log.ts';

const log = logger('boot');

declare global {
  /** Set by the page before any script runs. */
  var pmBootTimestamp: number | undefined;
}

const BOOT = '[PM:Boot]';
const RECORD = '[PM]';

/** Measures the start: its phases one after another, and the tasks in parallel. */
export class PerformanceManager {
  readonly bootStartTimestamp = globalThis.pmBootTimestamp ?? Date.now();
  bootTimestamp = this.bootStartTimestamp;
  /** Name of the current phase. */
  lastBootName = '用户脚本初始化';
  readonly tags = new Map<string, number>();

  /** Ends the current phase and starts the next one. An empty name starts none. */
  recordBoot(name: string): void {
    if (this.lastBootName) {
      console.timeEnd?.(`${BOOT} ${this.lastBootName}`);
      this.printBoot(this.lastBootName);
    }
    this.bootTimestamp = Date.now();
    this.lastBootName = name;
    if (name) console.time?.(`${BOOT} ${name}`);
  }

  printBoot(name: string): void {
    log.info(BOOT, name, Date.now() - this.bootTimestamp, 'ms');
  }

  printFinalBootTime(): void {
    log.info(BOOT, '最终耗时', Date.now() - this.bootStartTimestamp, 'ms');
  }

  record(name: string): void {
    console.time?.(`${RECORD} ${name}`);
    this.tags.set(name, Date.now());
  }

  recordEnd(name: string): void {
    const start = this.tags.get(name);
    if (start === undefined) return;
    console.timeEnd?.(`${RECORD} ${name}`);
    this.tags.delete(name);
    log.info(RECORD, name, Date.now() - start, 'ms');
  }

  recordByFunc<T>(name: string, work: () => T): T {
    this.record(name);
    const result = work();
    const end = (): void => this.recordEnd(name);
    if (result instanceof Promise) result.then(end, end);
    else end();
    return result;
  }
}

export const pm = new PerformanceManager();
