// Frees what has stayed unreferenced for about two minutes, one asset a second, so that no frame stalls.

import type { Asset } from '#engine';
import { logger } from '#engine/log.ts';
import { res } from '../res/res-root.ts';

const log = logger('assets');

const TICK = 1000; // ms
const SCANS_BEFORE_RELEASE = 3;
const SCAN_TIME = 30_000; // ms over which one scan is spread
const PAUSE = 120_000 / SCANS_BEFORE_RELEASE - SCAN_TIME; // ms between two scans
const RELEASES_PER_TICK = 1;

let timer: ReturnType<typeof setInterval> | undefined;
let keys: string[] | undefined; // of the scan in progress
let slice = 0;
let nextIndex = 0;
let nextStart = 0;
/** How many scans in a row found the asset unreferenced. */
const zeroCounts = new WeakMap<Asset, number>();
const queue = new Set<Asset>();

export function enable(): void {
  disable();
  finishScanTask();
  timer = setInterval(tick, TICK);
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
  slice = Math.ceil(keys.length / (SCAN_TIME / TICK));
  nextIndex = 0;
}

/** Looks at the next slice; true when it was the last one. */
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
  nextStart = Date.now() + PAUSE;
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

/** An asset that found a user again waits in the queue until it is free once more. */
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
