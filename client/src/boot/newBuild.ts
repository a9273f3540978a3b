// Restarts the page when a file is missing because a new version was deployed, or when a script failed to load. Never
// interrupts a running hand.

import { game as program } from '#engine';
import { game } from '#client/core/data/GameData.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { sleep } from '#client/framework/shared/utils/waiting.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { Scene } from '#protocol/numbers.ts';

/** `CHECK_MS`: timeout and minimum interval of the check. `NOTICE_MS`: how long the notice is shown before the restart. */
const CHECK_MS = 10_000;
const NOTICE_MS = 1500;
/**
 * A script may be blocked permanently on the player's device. Restart for it at most once an hour, to avoid an endless loop.
 */
const RESTART_INTERVAL_MS = 3_600_000;
const UPDATED = '游戏已更新，正在重新进入';
const BROKEN = '网络不稳定，正在重新进入';

let isChecking = false;
/** A module failed to load. Browsers don't retry it. */
let isBroken = false;

const startOf = (page: string): string | undefined => /<script type="module"[^>]* src="([^"]+)"/.exec(page)?.[1];

async function reasonToRestart(): Promise<string | undefined> {
  const page = await fetch(location.pathname, { cache: 'no-store' })
    .then((answer) => (answer.ok ? answer.text() : ''))
    .catch(() => '');
  if (!page) return undefined;
  const [now, own] = [startOf(page), startOf(document.documentElement.outerHTML)];
  if (now && own && now !== own) return UPDATED;
  return isBroken && Math.abs(Date.now() - storage.get('restartedAt')) >= RESTART_INTERVAL_MS ? BROKEN : undefined;
}

async function onMissingFile(): Promise<void> {
  if (isChecking || !('document' in globalThis)) return;
  isChecking = true;
  // Without a connection, the request may never be answered.
  const reason = await Promise.race([reasonToRestart(), sleep(CHECK_MS)]);
  if (reason) {
    while (game.SCENE === Scene.Room && TabelState.isInHand) await sleep(NOTICE_MS);
    toast.show(reason);
    await sleep(NOTICE_MS);
    // Set only now: a check that timed out doesn't restart the page and must not block the next one.
    if (reason === BROKEN) storage.set('restartedAt', Date.now());
    program.restart();
  }
  await sleep(CHECK_MS);
  isChecking = false;
}

globalThis.addEventListener?.('vite:preloadError', () => (isBroken = true));
events.on('FILE_MISSING', () => void onMissingFile());
