// A page that outlives its build asks for files that are gone. It starts anew by itself, at a moment that costs nothing.

import { game as program } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { Scene } from '#protocol/numbers.ts';

/** Milliseconds: between two looks at the page, and for reading why it starts anew. */
const PAUSE = 10_000;
const READING = 1500;
/** Something on the player's side may block a script for good: then the page would start anew for ever. */
const ONCE_IN = 3_600_000;
const UPDATED = '游戏已更新，正在重新进入';
const BROKEN = '网络不稳定，正在重新进入';

let isLooking = false;
/** A module has not come. The browser will not ask for it again. */
let isBroken = false;

const startOf = (page: string): string | undefined => /<script type="module"[^>]* src="([^"]+)"/.exec(page)?.[1];

async function reasonToRestart(): Promise<string | undefined> {
  const page = await fetch(location.pathname, { cache: 'no-store' })
    .then((answer) => (answer.ok ? answer.text() : ''))
    .catch(() => '');
  if (!page) return undefined;
  const [now, own] = [startOf(page), startOf(document.documentElement.outerHTML)];
  if (now && own && now !== own) return UPDATED;
  return isBroken && Math.abs(Date.now() - storage.get('restartedAt')) >= ONCE_IN ? BROKEN : undefined;
}

async function onMissingFile(): Promise<void> {
  if (isLooking || !('document' in globalThis)) return;
  isLooking = true;
  // On a line that has died there is no answer at all.
  const reason = await Promise.race([reasonToRestart(), sleep(PAUSE)]);
  if (reason) {
    while (game.SCENE === Scene.Room && TabelState.isInHand) await sleep(READING);
    toast.show(reason);
    await sleep(READING);
    // Only now: an answer that comes too late starts nothing, and must not stand in the way of the next one.
    if (reason === BROKEN) storage.set('restartedAt', Date.now());
    program.restart();
  }
  await sleep(PAUSE);
  isLooking = false;
}

globalThis.addEventListener?.('vite:preloadError', () => (isBroken = true));
events.on('FILE_MISSING', () => void onMissingFile());
