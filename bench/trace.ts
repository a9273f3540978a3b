// Reads what a page's main thread did from the browser's trace. Times are the processor's own, so other load on the machine
// doesn't count.

import type { Browser, CDPSession } from 'playwright-core';

/** Times are in microseconds, by the browser's clock and by the processor. */
export interface Event {
  name: string;
  cat: string;
  ph: string;
  ts: number;
  dur?: number;
  tdur?: number;
  /** The processor time of an event. The processor's clock sometimes counts more than has passed, so it is limited. */
  took: number;
  pid: number;
  tid: number;
  args: { data?: { message?: string; functionName?: string; url?: string } };
}

const CATEGORIES = ['devtools.timeline', 'disabled-by-default-devtools.timeline', 'blink.user_timing'];

export class Trace {
  private readonly events: Event[] = [];

  private constructor(private readonly session: CDPSession) {
    session.on('Tracing.dataCollected', ({ value }) => {
      for (const event of value as unknown as Event[]) {
        event.took = Math.min(event.dur ?? 0, event.tdur ?? 0);
        this.events.push(event);
      }
    });
  }

  static async begin(browser: Browser): Promise<Trace> {
    const trace = new Trace(await browser.newBrowserCDPSession());
    await trace.session.send('Tracing.start', {
      transferMode: 'ReportEvents',
      traceConfig: { includedCategories: CATEGORIES, recordMode: 'recordAsMuchAsPossible' },
    });
    return trace;
  }

  async end(): Promise<Event[]> {
    const ended = new Promise<void>((done) => void this.session.once('Tracing.tracingComplete', () => done()));
    await this.session.send('Tracing.end');
    await ended;
    return this.events;
  }
}

/**
 * The longest task in milliseconds during each period that the page has measured with `performance.measure`, by its name.
 */
export function longestTasks(events: readonly Event[]): Record<string, number> {
  const longest: Record<string, number> = {};
  for (const { name, cat, ph, ts, pid, tid } of events) {
    if (ph !== 'b' || cat !== 'blink.user_timing') continue;
    const end = events.find((one) => one.ph === 'e' && one.name === name && one.pid === pid)!.ts;
    const tasks = events.filter((one) => one.name === 'RunTask' && one.pid === pid && one.tid === tid);
    longest[name] = Math.max(...tasks.filter((one) => one.ts >= ts && one.ts < end).map(({ took }) => took / 1000));
  }
  return longest;
}
