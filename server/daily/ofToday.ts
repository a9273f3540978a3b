import type { Section } from '../accounts.ts';
import { dayOf } from '../clock.ts';
import type { Player } from '../player.ts';

/** Seconds. A video that began in time may end later. */
export const VIDEO_LENGTH = 2 * 60;

/** When a video that has just ended may have begun: now, or before midnight. */
export const videoTimes = ({ server: { clock } }: Player): [now: number, before: number] => [
  clock.now(),
  clock.now() - VIDEO_LENGTH * 1000,
];

/** Sections that know the day that they are of. */
type DaySection = { [S in Section]: AccountSections[S] extends { day: number } ? S : never }[Section];

/** What the player did today: on a new day the section begins with these fields anew. */
export function ofToday<S extends DaySection>(
  player: Player,
  section: S,
  fresh: Partial<Omit<AccountSections[S], 'day'>>,
): AccountSections[S] {
  const kept = player.data(section);
  const day = dayOf(player.server.clock.now());
  if (kept.day !== day) Object.assign(kept, structuredClone(fresh), { day });
  return kept;
}
