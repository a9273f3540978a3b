// Where files come from: the page's server, or the disk in tests.

import type { TextureSource } from './asset.ts';
import { pixelsOf } from './pixels.ts';

export type FileProgress = (loaded: number, total: number) => void;

export interface AssetHost {
  /** Pixels that the screen shows for each design unit. */
  readonly density: number;
  /** A file of the build by its name, or any other by its full address. */
  read(address: string, progress?: FileProgress): Promise<ArrayBuffer>;
  picture(address: string, progress?: FileProgress): Promise<{ source: TextureSource; width: number; height: number }>;
  /** Brings a file near without using it, and lets those pass that somebody waits for. */
  warm(address: string): Promise<void>;
  /** On a slow line: until nobody waits for a file. */
  free?(): Promise<void>;
  /** Lets a frame come between two pieces of work that nobody waits for. */
  pause?(): Promise<void>;
}

/** `missing` tells that trying again is useless: there is no such thing. */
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
 * Seconds without a sign of any file: the line is dead. The browser notices that only after minutes, and meanwhile nobody
 * could ask again.
 */
const SILENCE = 20;

/**
 * It has been silent once. From then on each piece of a file is a sign, and not only its beginning and its end: it may be
 * slow instead. A good line is faster without.
 */
let isWeak = false;
const underWay = new Set<AbortController>();
/** So far, in seconds. A page that sleeps counts none. */
let silence = 0;
let watch: ReturnType<typeof setInterval> | undefined;

function countSilence(): void {
  if (++silence < SILENCE) return;
  silence = 0;
  isWeak = true;
  for (const one of underWay) one.abort(new AssetError('the line is dead'));
}

/** Does what needs the line, and gives it up when that has died. */
async function onLine<T>(work: (signal: AbortSignal) => Promise<T>, own = new AbortController()): Promise<T> {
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

/** The server may still be making the file. It holds the second request until the file is there. */
async function get(address: string, options: RequestInit): Promise<Response> {
  const response = await fetch(new URL(address, document.baseURI), options);
  silence = 0;
  if (response.status === 202) {
    // That says nothing about the connection.
    clearTimeout(patience);
    await response.text();
    return get(address, { ...options, headers: { Prefer: 'wait' } });
  }
  if (response.ok) return response;
  throw new AssetError(`${address}: ${response.status}`, response.status === 404 || response.status === 410);
}

/** Bytes from which on a file tells its progress. Browsers sometimes call a small one cancelled that was read in parts. */
const LARGE = 100_000;

const blobOf = (
  address: string,
  progress?: FileProgress,
  options?: RequestInit,
  own?: AbortController,
): Promise<Blob> =>
  onLine(async (signal) => {
    const response = await get(address, { ...options, signal });
    const total = Number(response.headers.get('content-length'));
    if (!isWeak && !(progress && total > LARGE)) return response.blob();
    const parts: Uint8Array<ArrayBuffer>[] = [];
    let loaded = 0;
    const reader = response.body!.getReader();
    for (let part = await reader.read(); !part.done; part = await reader.read()) {
      silence = 0;
      parts.push(part.value);
      loaded += part.value.length;
      // A compressed file is longer than its header says.
      progress?.(loaded, Math.max(total, loaded));
    }
    return new Blob(parts, { type: response.headers.get('content-type') ?? '' });
  }, own);

/** Milliseconds that somebody waits for files without a pause: the line is slow. */
const PATIENCE = 1000;
/** Milliseconds after a file that somebody has waited for: mostly he needs another one. */
const REST = 500;
/** It has been slow once. From then on, files that nobody waits for let the others pass. A good line is faster without. */
let isSlow = false;
/** Files of the build that somebody waits for. */
let awaited = 0;
let patience: ReturnType<typeof setTimeout> | undefined;
let rest: ReturnType<typeof setTimeout> | undefined;
/** Those under way that nobody waits for, and what begins when the line is free. */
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

/** A file that somebody waits for. */
async function first(address: string, progress?: FileProgress): Promise<Blob> {
  // The servers of others take their time.
  if (/^\w+:/.test(address)) return blobOf(address, progress);
  clearTimeout(rest);
  if (awaited++ === 0) patience = setTimeout(giveWay, PATIENCE);
  try {
    return await blobOf(address, progress);
  } finally {
    if (--awaited === 0) {
      clearTimeout(patience);
      rest = setTimeout(goOn, REST);
    }
  }
}

/** A file that nobody waits for. False when it has given way; some browsers keep what had come of it. */
async function last(address: string): Promise<boolean> {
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
  // By the whole screen, not the window, which may still grow.
  get density() {
    const { width, height } = screen;
    return Math.min(Math.max(width, height) / 1334, Math.min(width, height) / 750) * devicePixelRatio;
  },
  async read(address, progress) {
    return (await first(address, progress)).arrayBuffer();
  },
  // To ask takes the browser a while: a screen with many pictures would ask for all of them within one frame.
  async picture(address, progress) {
    await pageHost.pause!();
    const source = await pixelsOf(await first(address, progress));
    return { source, width: source.width, height: source.height };
  },
  async warm(address) {
    await pageHost.pause!();
    await pageHost.free!();
    if (await last(address)) return;
    await pageHost.free!();
    // Some browsers begin it anew: if it gave way each time, it might never come.
    await blobOf(address, undefined, { priority: 'low' });
  },
  free: async () => {
    if (isSlow && (awaited > 0 || rest)) await new Promise<void>((begin) => held.add(begin));
  },
  // A timer would wait a second in a tab that is not to be seen.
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
