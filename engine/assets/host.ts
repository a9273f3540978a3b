// Downloads files for the page. A download without progress times out and is retried by the caller. On a slow connection,
// files that the player waits for go first, and preloading pauses.

import type { TextureSource } from './asset.ts';
import { pixelsOf } from './pixels.ts';

export type FileProgress = (loaded: number, total: number) => void;

export interface AssetHost {
  /** Screen pixels per design unit. */
  readonly density: number;
  /** Reads a file of the build by its name, or any other by its full address. */
  read(address: string, progress?: FileProgress): Promise<ArrayBuffer>;
  picture(address: string, progress?: FileProgress): Promise<{ source: TextureSource; width: number; height: number }>;
  /** Preloads a file into the browser's cache. Files that the player waits for go first. */
  warm(address: string): Promise<void>;
  /** On a slow connection, resolves when no file is urgent. */
  free?(): Promise<void>;
  /** Lets the browser draw a frame before the work goes on. */
  pause?(): Promise<void>;
}

/** `missing`: the asset or file doesn't exist, so a retry is useless. */
export class AssetError extends Error {
  override name = 'AssetError';
  constructor(
    message: string,
    readonly missing = false,
  ) {
    super(message);
  }
}

/**
 * Timeout: after so long without progress of any file, the connection counts as dead and all downloads fail, so that they
 * can be retried. The browser itself would notice only after minutes.
 */
const TIMEOUT_SECONDS = 20;

/**
 * There has been a timeout. From then on each received piece of a file counts as progress, not only its beginning and end,
 * since the connection may just be slow. This takes time, so good connections do without.
 */
let isWeak = false;
const underWay = new Set<AbortController>();
/** Seconds since the last progress. Counted by a timer, so that a sleeping page doesn't time out. */
let silence = 0;
let watch: ReturnType<typeof setInterval> | undefined;

function countSilence(): void {
  if (++silence < TIMEOUT_SECONDS) return;
  silence = 0;
  isWeak = true;
  for (const one of underWay) one.abort(new AssetError('timeout: no download makes progress'));
}

/** Does the work, and aborts it at a timeout. */
async function withTimeout<T>(work: (signal: AbortSignal) => Promise<T>, own = new AbortController()): Promise<T> {
  if (underWay.size === 0) {
    silence = 0;
    watch = setInterval(countSilence, 1000);
  }
  underWay.add(own);
  try {
    return await work(own.signal);
  } finally {
    silence = 0;
    underWay.delete(own);
    if (underWay.size === 0) clearInterval(watch);
  }
}

/** In development the server may still be building the file (202). It holds the second request until the file is ready. */
async function get(address: string, options: RequestInit): Promise<Response> {
  const response = await fetch(new URL(address, document.baseURI), options);
  silence = 0;
  if (response.status === 202) {
    // This delay doesn't mean that the connection is slow.
    clearTimeout(patience);
    await response.text();
    return get(address, { ...options, headers: { Prefer: 'wait' } });
  }
  if (response.ok) return response;
  throw new AssetError(`${address}: ${response.status}`, response.status === 404 || response.status === 410);
}

/** Smaller files report no progress: when they are read in parts, browsers sometimes report them as cancelled. */
const PROGRESS_FROM_BYTES = 100_000;

const blobOf = (
  address: string,
  progress?: FileProgress,
  options?: RequestInit,
  own?: AbortController,
): Promise<Blob> =>
  withTimeout(async (signal) => {
    const response = await get(address, { ...options, signal });
    const total = Number(response.headers.get('content-length'));
    if (!isWeak && !(progress && total > PROGRESS_FROM_BYTES)) return response.blob();
    const parts: Uint8Array<ArrayBuffer>[] = [];
    let loaded = 0;
    const reader = response.body!.getReader();
    for (let part = await reader.read(); !part.done; part = await reader.read()) {
      silence = 0;
      parts.push(part.value);
      loaded += part.value.length;
      // The header has the compressed size.
      progress?.(loaded, Math.max(total, loaded));
    }
    return new Blob(parts, { type: response.headers.get('content-type') ?? '' });
  }, own);

/** If the player waits for files for longer than this, the connection counts as slow. */
const SLOW_AFTER_MS = 1000;
/** Preloading goes on so long after the last urgent file, since another one often follows. */
const RESUME_AFTER_MS = 500;
/** The connection has been slow. From then on preloading pauses for urgent files. */
let isSlow = false;
/** Number of urgent files that are loading. */
let awaited = 0;
let patience: ReturnType<typeof setTimeout> | undefined;
let rest: ReturnType<typeof setTimeout> | undefined;
/** Files that are being preloaded, and paused work that resumes when no file is urgent. */
const behind = new Set<AbortController>();
const held = new Set<() => void>();

function giveWay(): void {
  isSlow = true;
  for (const one of behind) {
    behind.delete(one);
    one.abort();
  }
}

function goOn(): void {
  rest = undefined;
  for (const begin of held) begin();
  held.clear();
}

/** Loads an urgent file, one that the player waits for. */
async function loadNow(address: string, progress?: FileProgress): Promise<Blob> {
  // A slow answer of another server doesn't mean that the connection is slow.
  if (/^\w+:/.test(address)) return blobOf(address, progress);
  clearTimeout(rest);
  if (awaited++ === 0) patience = setTimeout(giveWay, SLOW_AFTER_MS);
  try {
    return await blobOf(address, progress);
  } finally {
    if (--awaited === 0) {
      clearTimeout(patience);
      rest = setTimeout(goOn, RESUME_AFTER_MS);
    }
  }
}

/** Preloads a file. False if it was cancelled for an urgent one; some browsers keep what had arrived. */
async function loadLater(address: string): Promise<boolean> {
  const own = new AbortController();
  behind.add(own);
  try {
    await blobOf(address, undefined, { priority: 'low' }, own);
    return true;
  } catch (error) {
    if (!behind.has(own)) return false;
    throw error;
  } finally {
    behind.delete(own);
  }
}

export const pageHost: AssetHost = {
  // Of the whole screen, since the window may still grow.
  get density() {
    const { width, height } = screen;
    return Math.min(Math.max(width, height) / 1334, Math.min(width, height) / 750) * devicePixelRatio;
  },
  async read(address, progress) {
    return (await loadNow(address, progress)).arrayBuffer();
  },
  // Starting a request takes the browser a while. Without the pause, a screen with many pictures would block a frame.
  async picture(address, progress) {
    await pageHost.pause!();
    const source = await pixelsOf(await loadNow(address, progress));
    return { source, width: source.width, height: source.height };
  },
  async warm(address) {
    await pageHost.pause!();
    await pageHost.free!();
    if (await loadLater(address)) return;
    await pageHost.free!();
    // The second time it isn't cancelled: browsers that start over would never finish it.
    await blobOf(address, undefined, { priority: 'low' });
  },
  free: async () => {
    if (isSlow && (awaited > 0 || rest)) await new Promise<void>((begin) => held.add(begin));
  },
  // A message, because timers wait for a second in hidden tabs.
  pause: () =>
    new Promise((done) => {
      const { port1, port2 } = new MessageChannel();
      port1.addEventListener('message', () => {
        port1.close();
        done();
      });
      port1.start();
      port2.postMessage(null);
    }),
};
