// Where the things of each seat stand. A table of three has a place below, one at the right and one at the left; four
// players also use the one across.

import { rData } from '#client/room/main/tableinfo/RData.ts';
import { isFourGame } from '#client/room/main/tableinfo/RoomData_PatternGuard.ts';

/** Below, right, across, left. */
export type Slots<T> = readonly [below: T, right: T, across: T, left: T];
export type Place = readonly [x: number, y: number];

/** The place of a view seat, as an index of its slots. */
export const slotOf = (seat: number): number => (seat === 2 && !isFourGame(rData.gamePattern) ? 3 : seat);

/** What the table has for a view seat. */
export const ofSeat = <T>(slots: Slots<T>, seat: number): T => slots[slotOf(seat)]!;

/** The same where three and four players have places of their own. */
export const ofTable = <T>({ three, four }: { three: Slots<T>; four: Slots<T> }, seat: number): T =>
  ofSeat(isFourGame(rData.gamePattern) ? four : three, seat);

export const point = ([x, y]: Place): { x: number; y: number } => ({ x, y });
