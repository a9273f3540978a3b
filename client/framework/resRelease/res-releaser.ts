// Frees assets that have had no references for about two minutes. It frees one asset per second, to keep the frame rate.

import type { Asset } from '#engine';
import { logger } from '#engine/log.ts';
import { res } from '../res/res-root.ts';

const log = logger('assets');

const TICK_MS = 1000;
const SCANS_BEFORE_RELEASE = 3;
const SCAN_MS = 30_000; // one scan is spread over this time
const PAUSE_MS = 120_000 / SCANS_BEFORE_RELEASE - SCAN_MS; // pause between two scans
const RELEASES_PER_TICK = 1;

let timer: ReturnType<typeof setInterval> | undefined;
let keys: string[] | undefined; // uuids of the current scan
let slice = 0;
let nextIndex = 0;
let nextStart = 0;
/** Number of scans in a row that found the asset without references. */
const zeroCounts = new WeakMap<Asset, number>();
const queue = new Set<Asset>();

export function enable(): void {
  disable();
  finishScanTask();
  timer = setInterval(tick, TICK_MS);
}

export function disable(): void {
  clearInterval(timer);
  timer = undefined;
}

export function tick(): void {
  if (keys) {
    if (scan()) finishScanTask();
  } else if (Date.now() >= nextStart) startScanTask();
  release();
}

export function startScanTask(): void {
  keys = [...res.assets.keys()];
  slice = Math.ceil(keys.length / (SCAN_MS / TICK_MS));
  nextIndex = 0;
}

/** Checks the next part of the assets. Returns true when the scan is done. */
export function scan(): boolean {
  const all = keys ?? [];
  const end = Math.min(nextIndex + slice, all.length);
  for (; nextIndex < end; nextIndex++) {
    const asset = res.assets.get(all[nextIndex]!);
    if (asset && !queue.has(asset)) count(asset);
  }
  return nextIndex >= all.length;
}

export function finishScanTask(): void {
  keys = undefined;
  nextStart = Date.now() + PAUSE_MS;
}

function count(asset: Asset): void {
  const zeros = asset.refCount === 0 ? (zeroCounts.get(asset) ?? 0) + 1 : 0;
  if (zeros === 0) zeroCounts.delete(asset);
  else if (zeros < SCANS_BEFORE_RELEASE) zeroCounts.set(asset, zeros);
  else {
    zeroCounts.delete(asset);
    queue.add(asset);
  }
}

/** Frees queued assets. An asset that is used again stays in the queue until it is unused. */
function release(): void {
  let left = RELEASES_PER_TICK;
  for (const asset of queue) {
    if (!asset.isValid) queue.delete(asset);
    else if (asset.refCount === 0) {
      queue.delete(asset);
      res.release(asset, false, true);
      log.info('释放资源', asset.name, '(', asset.uuid, ')');
      if (--left === 0) return;
    }
  }
}
