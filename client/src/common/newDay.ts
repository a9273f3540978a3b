import { serverNow } from '#client/core/data/serverTime.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import { dayOf } from '#client/protocol/calendar.ts';

/** Milliseconds after midnight: the server's may come a little later. */
const LATE = 3000;

const theDay = (): number => dayOf(serverNow() - LATE);

/** What counts by the day and is open at midnight shows the new one. Ends with the owner. */
export function onNewDay({ retainer }: { retainer: Retainer }, renew: () => unknown): void {
  let day = theDay();
  const look = (): void => {
    if (theDay() === day) return;
    day = theDay();
    void renew();
  };
  retainer.schedule(look, 1);
}
