// Controls the time of pages and server together: it only passes when a test says so.

import { setTimeout as rest } from 'node:timers/promises';
import type { Page } from 'playwright-core';
import type { Link } from '#protocol/link.ts';
import { SteppedClock } from '../server/clock.ts';
import type { GameServer } from '../server/server.ts';

/** Number of frames sent and received at one end of a connection. */
interface Traffic {
  sent: number;
  heard: number;
}

declare global {
  var traffic: Set<Traffic>;
  /** Whether the page draws. */
  var isDrawn: boolean;
}

/** WebGL calls that are slow without a graphics card. LOADING prepares textures for later drawing. */
const DRAWING = ['drawElements', 'drawArrays', 'drawElementsInstanced', 'drawArraysInstanced'] as const;
const LOADING = ['texImage2D', 'texSubImage2D', 'generateMipmap'] as const;

/** Runs in the page before the program. Limits it to ten frames per second, and draws nothing while `isDrawn` is false. */
function slimDown(idle: readonly (keyof WebGL2RenderingContext)[]): void {
  const calls = WebGL2RenderingContext.prototype as unknown as Record<string, (...words: unknown[]) => unknown>;
  for (const name of idle) {
    const call = calls[name]!;
    calls[name] = function (...words) {
      return globalThis.isDrawn ? call.apply(this, words) : undefined;
    };
  }
  globalThis.requestAnimationFrame = (run) => setTimeout(() => run(performance.now()), 100) as unknown as number;
}

/** Runs in the page before the program. Counts the frames of its connections. */
function countFrames(): void {
  globalThis.traffic = new Set();
  globalThis.WebSocket = class extends WebSocket {
    private readonly traffic: Traffic = { sent: 0, heard: 0 };

    constructor(...words: ConstructorParameters<typeof WebSocket>) {
      super(...words);
      // Other sockets belong to the customer service.
      if (new URL(words[0]).pathname === '/game') globalThis.traffic.add(this.traffic);
      this.addEventListener('message', () => this.traffic.heard++);
      this.addEventListener('close', () => void globalThis.traffic.delete(this.traffic));
    }

    override send(data: string | Blob | BufferSource): void {
      this.traffic.sent++;
      super.send(data);
    }
  };
}

/** Runs in the page. */
function setHidden(isHidden: boolean): void {
  Object.defineProperty(document, 'hidden', { value: isHidden, configurable: true });
  document.dispatchEvent(new globalThis.Event('visibilitychange'));
}

const sum = (all: readonly Traffic[], way: keyof Traffic): number => all.reduce((total, one) => total + one[way], 0);

const MINUTE = 60_000;

export class Pace {
  readonly clock = new SteppedClock();
  private readonly traffic = new Set<Traffic>();
  private server: GameServer | null = null;
  private readonly requests = new Map<unknown, Page>();
  private readonly pages = new Set<Page>();
  /** Sleeping pages, with the time in ms that they have missed. */
  private readonly asleep = new Map<Page, number>();
  /** Resolves when all requested time has passed. */
  private last = Promise.resolve();

  /** Counts the frames of a server. Call it again after a restart on the same clock. */
  watch(server: GameServer): void {
    this.server = server;
    const connect = server.connect.bind(server);
    server.connect = (link: Link, host) => {
      const traffic = { sent: 0, heard: 0 };
      this.traffic.add(traffic);
      const send = link.send.bind(link);
      link.send = (frame) => {
        traffic.sent++;
        send(frame);
      };
      const connection = connect(link, host);
      const { onMessage, onClose } = link;
      link.onMessage = (frame) => {
        traffic.heard++;
        onMessage?.(frame);
      };
      link.onClose = () => {
        this.traffic.delete(traffic);
        onClose?.();
      };
      return connection;
    };
  }

  /** Stops the time of a page. Without `hasPictures`, it draws nothing. */
  async hold(page: Page, hasPictures = false): Promise<void> {
    // The page's clock keeps running until it is paused, so install it with an earlier time.
    await page.clock.install({ time: this.clock.now() - MINUTE });
    await page.clock.pauseAt(this.clock.now());
    this.pages.add(page);
    page.on('close', () => {
      this.pages.delete(page);
      this.asleep.delete(page);
      for (const [request, from] of this.requests) if (from === page) this.requests.delete(request);
    });
    await page.addInitScript(slimDown, hasPictures ? DRAWING : [...DRAWING, ...LOADING]);
    await page.addInitScript(countFrames);
    page.on('request', (request) => this.requests.set(request, page));
    for (const end of ['requestfinished', 'requestfailed'] as const) {
      page.on(end as 'requestfinished', (request) => this.requests.delete(request));
    }
  }

  /** Waits until all messages between pages and server have arrived. */
  private async settle(): Promise<void> {
    for (;;) {
      await new Promise<void>((done) => (this.server ? this.server.whenKept(done) : done()));
      const pages = await Promise.all(
        [...this.pages].map((page) => page.evaluate(() => [...(globalThis.traffic ?? [])])),
      );
      const there = pages.flat();
      const here = [...this.traffic];
      const isDone =
        there.length === here.length &&
        sum(there, 'sent') === sum(here, 'heard') &&
        sum(here, 'sent') === sum(there, 'heard');
      if (isDone && this.requests.size === 0) return;
      await rest(1);
    }
  }

  /** Simulates a closed lid or a tab in the background. */
  async fallAsleep(page: Page): Promise<void> {
    this.asleep.set(page, 0);
    await page.evaluate(setHidden, true);
  }

  async wake(page: Page): Promise<void> {
    const missed = this.asleep.get(page) ?? 0;
    this.asleep.delete(page);
    await page.clock.fastForward(missed);
    await page.evaluate(setHidden, false);
  }

  /**
   * Lets time pass for the server and all pages. Several calls run one after another, because a page can't run twice at
   * once.
   */
  pass(seconds: number): Promise<void> {
    const passed = this.last.then(() => this.run(seconds));
    this.last = passed.catch(() => {});
    return passed;
  }

  private async run(seconds: number): Promise<void> {
    await this.settle();
    this.clock.advance(seconds * 1000);
    await this.settle();
    for (const [page, missed] of this.asleep) this.asleep.set(page, missed + seconds * 1000);
    const awake = [...this.pages].filter((page) => !this.asleep.has(page));
    await Promise.all(awake.map((page) => page.clock.runFor(seconds * 1000)));
  }
}
