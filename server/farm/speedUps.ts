// Speed-ups for work on the farm: a few free ones for each kind of work, some videos a day, and gold bars.

import { timeIn } from '../clock.ts';
import { ofToday } from '../daily/ofToday.ts';
import { spend } from '../goods.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { ANIMALS, BUILDINGS, CROPS, priceOfTime } from './tables.ts';

export const BUILDING = 1;
export const ANIMAL_FARM = 2;
export const CROP = 4;
const LAND = 5;
const VIDEOS = 6;
const VIDEOS_A_DAY = 5;
const VIDEO_SAVES_MS = 300_000;

declare global {
  interface AccountSections {
    /** `used`: free speed-ups so far, by the kind and id of what was sped up, such as "4 1" for a crop. */
    speedUps: { used: Record<string, number>; videos: number; day: number };
  }
}

/** Why a speed-up is refused. */
export enum NoSpeedUp {
  NoneLeft,
  TooDear,
}

const allowed = (kind: number, index: number): number => {
  if (kind === VIDEOS) return VIDEOS_A_DAY;
  const row = (kind === CROP ? CROPS : kind === ANIMAL_FARM ? ANIMALS : BUILDINGS).get(index);
  return kind === LAND ? 0 : Math.max(0, row?.freeAcceleration ?? 0);
};

const today = (player: Player): AccountSections['speedUps'] => ofToday(player, 'speedUps', { videos: 0 });

export function freeSpeedUps(player: Player) {
  const { used, videos } = today(player);
  const kinds = new Map<number, { aspIndex: number; useCount: number; upCount: number }[]>();
  for (const [key, useCount] of Object.entries(used)) {
    const [kind = 0, aspIndex = 0] = key.split(' ').map(Number);
    kinds.set(kind, [...(kinds.get(kind) ?? []), { aspIndex, useCount, upCount: allowed(kind, aspIndex) }]);
  }
  kinds.set(VIDEOS, [{ aspIndex: 1, useCount: videos, upCount: VIDEOS_A_DAY }]);
  return [...kinds].map(([aspType, counts]) => ({ aspType, counts }));
}

/** The new end of the work, or why it can't be sped up. */
export function speedUp(
  player: Player,
  { kind, index, end }: { kind: number; index: number; end: number },
  { isFree, watchVideo }: { isFree: boolean; watchVideo: boolean },
): number | NoSpeedUp {
  const now = timeIn(player.server.clock);
  const kept = today(player);
  if (watchVideo) {
    if (kept.videos >= VIDEOS_A_DAY) return NoSpeedUp.NoneLeft;
    kept.videos++;
    tell(player, VIDEOS, 1, kept.videos);
    return Math.max(now, end - VIDEO_SAVES_MS);
  }
  if (isFree) {
    const key = `${kind} ${index}`;
    if ((kept.used[key] ?? 0) >= allowed(kind, index)) return NoSpeedUp.NoneLeft;
    kept.used[key] = (kept.used[key] ?? 0) + 1;
    tell(player, kind, index, kept.used[key]);
    return now;
  }
  return payFor(player, end - now) ? now : NoSpeedUp.TooDear;
}

/** Takes the gold bars for the remaining milliseconds. */
export const payFor = (player: Player, ms: number): boolean => spend(player, priceOfTime(ms));

const tell = (player: Player, aspType: number, aspIndex: number, useCount: number): void =>
  player.push('manage_hall_cmd', 'S2C_FREEASPINFO', { aspType, aspIndex, useCount });

export const speedUps: Module = (server) => {
  server.keep('speedUps', () => ({ used: {}, videos: 0, day: 0 }));
  server.happened.on('newDay', (player) => tell(player, VIDEOS, 1, today(player).videos));
};
