// Title score for plays and doublings in classic games.

import type { Happening, Seat } from './hand.ts';
import * as titles from './titles.ts';
import { Kind, isBomb, kindOf } from './worth.ts';

export interface Points {
  type: number;
  score: number;
}

/** The title score that this event brings, and to which seat. */
export function pointsOf(happening: Happening): { seat: Seat; points: Points[] } | null {
  if (happening.what === 'double' && happening.level > 0) {
    const points = happening.level > 1 ? titles.Points.superDouble : titles.Points.double;
    return { seat: happening.seat, points: [points] };
  }
  if (happening.what !== 'play' || happening.play.tzz === 0) return null;
  const { seat, tzz } = happening.play;
  const forPlay = pointsForPlay(tzz);
  return { seat, points: [...(happening.beaten ? [titles.Points.beaten] : []), ...(forPlay ? [forPlay] : [])] };
}

function pointsForPlay(tzz: number): Points | null {
  const kind = kindOf(tzz);
  if (isBomb(tzz)) return titles.Points.bomb;
  if (kind === Kind.straight) return titles.Points.straight;
  if (kind === Kind.pairStraight) return titles.Points.pairStraight;
  if (kind >= Kind.plane) return titles.Points.plane;
  return kind === Kind.trioWithSingle || kind === Kind.trioWithPair ? titles.Points.trio : null;
}

export const total = (points: readonly Points[]): number => points.reduce((sum, { score }) => sum + score, 0);
