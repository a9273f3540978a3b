import type { Retainer } from '#client/framework/retainer/retainer.ts';

/** Milliseconds after the server's midnight: the player's clock may be a little behind. */
const LATE = 3000;

/**
 * What counts by the day and is open at midnight shows the new one. The server says when: after a night with a closed lid
 * the line is back by then. Ends with the owner.
 */
export function onNewDay({ retainer }: { retainer: Retainer }, renew: () => unknown): void {
  retainer.on('NEW_DAY', () => void retainer.setTimeout(() => void renew(), LATE));
}
