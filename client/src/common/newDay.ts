import type { Retainer } from '#client/framework/retainer/retainer.ts';

/** Delay after the server's midnight, since the client's clock may be slightly behind. */
const CLOCK_DELAY_MS = 3000;

/**
 * Calls back when a new day begins, for open screens with daily content. The server announces it; after a night in sleep
 * mode, the client has reconnected by then. Ends with the owner.
 */
export function onNewDay({ retainer }: { retainer: Retainer }, renew: () => unknown): void {
  retainer.on('NEW_DAY', () => void retainer.setTimeout(() => void renew(), CLOCK_DELAY_MS));
}
