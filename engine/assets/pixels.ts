// Decodes pictures in workers, into pixels that can be uploaded to the graphics card without blocking the page.

import type { Packed, Unpacked } from './unpack.ts';

type Answer = (pixels: ImageData | null) => void;

const WORKERS = 2;

class Unpacker {
  private readonly workers = Array.from({ length: WORKERS }, () => this.hire());
  private readonly waiting = new Map<number, Answer>();
  private last = 0;
  private hasFailed = false;

  /** Null if the browser can't decode pictures in workers, or the file is no picture. */
  unpack(file: Blob): Promise<ImageData | null> {
    if (this.hasFailed) return Promise.resolve(null);
    return new Promise((answer) => {
      const id = ++this.last;
      this.waiting.set(id, answer);
      this.workers[id % WORKERS]!.postMessage({ id, file } satisfies Packed);
    });
  }

  private hire(): Worker {
    const worker = new Worker(new URL('./unpack.ts', import.meta.url), { type: 'module' });
    worker.addEventListener('message', ({ data: { id, pixels } }: MessageEvent<Unpacked>) => this.answer(id, pixels));
    worker.addEventListener('error', () => {
      this.hasFailed = true;
      for (const id of this.waiting.keys()) this.answer(id);
    });
    return worker;
  }

  private answer(id: number, { width, height, data }: Partial<Unpacked['pixels']> = {}): void {
    const answer = this.waiting.get(id);
    this.waiting.delete(id);
    answer?.(data ? new ImageData(data, width!, height) : null);
  }
}

let unpacker: Unpacker | null = null;

export async function pixelsOf(file: Blob): Promise<ImageData | ImageBitmap> {
  const canHelp = typeof Worker === 'function' && typeof OffscreenCanvas === 'function';
  if (canHelp) unpacker ??= new Unpacker();
  return (await unpacker?.unpack(file)) ?? createImageBitmap(file);
}
