import type { Section } from '../accounts.ts';
import { dayOf } from '../clock.ts';
import type { Player } from '../player.ts';

/** In seconds. A video that was started in time may end after midnight. */
export const VIDEO_SECONDS = 2 * 60;

/** The time now, and when a video that just ended may have started: shortly after midnight, that was yesterday. */
export const videoTimes = ({ server: { clock } }: Player): [now: number, before: number] => [
  clock.now(),
  clock.now() - VIDEO_SECONDS * 1000,
];

/** Sections that store the day they belong to. */
type DaySection = { [S in Section]: AccountSections[S] extends { day: number } ? S : never }[Section];

/** A section with today's state. On a new day these fields are reset. */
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
