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
  /** Brings a file near without using it. */
  warm(address: string): Promise<void>;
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

/** A server that is still making the file says when to come again. */
async function get(address: string, options?: RequestInit): Promise<Response> {
  // To ask takes the browser a while: a screen with many pictures would ask for all of them within one frame.
  await pageHost.pause!();
  const response = await fetch(new URL(address, document.baseURI), options);
  if (response.status === 202) {
    await new Promise((done) => setTimeout(done, Number(response.headers.get('retry-after')) * 1000));
    return get(address, options);
  }
  if (response.ok) return response;
  throw new AssetError(`${address}: ${response.status}`, response.status === 404 || response.status === 410);
}

async function blobOf(address: string, progress?: FileProgress): Promise<Blob> {
  const response = await get(address);
  if (!progress || !response.body) return response.blob();
  const total = Number(response.headers.get('content-length'));
  const parts: Uint8Array<ArrayBuffer>[] = [];
  let loaded = 0;
  const reader = response.body.getReader();
  for (let part = await reader.read(); !part.done; part = await reader.read()) {
    parts.push(part.value);
    loaded += part.value.length;
    // A compressed file is longer than its header says.
    progress(loaded, Math.max(total, loaded));
  }
  return new Blob(parts, { type: response.headers.get('content-type') ?? '' });
}

export const pageHost: AssetHost = {
  // By the whole screen, not the window, which may still grow.
  get density() {
    const { width, height } = screen;
    return Math.min(Math.max(width, height) / 1334, Math.min(width, height) / 750) * devicePixelRatio;
  },
  async read(address, progress) {
    return (await blobOf(address, progress)).arrayBuffer();
  },
  async picture(address, progress) {
    const source = await pixelsOf(await blobOf(address, progress));
    return { source, width: source.width, height: source.height };
  },
  async warm(address) {
    await (await get(address, { priority: 'low' })).blob();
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
