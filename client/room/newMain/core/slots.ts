// Positions by seat. A table of three uses the places below, at the right and at the left; four players also use the one
// across.

import { rData } from '#client/room/main/tableinfo/RData.ts';
import { isFourGame } from '#client/room/main/tableinfo/RoomData_PatternGuard.ts';

/** One value for each place: below, right, across, left. */
export type Slots<T> = readonly [below: T, right: T, across: T, left: T];
export type Place = readonly [x: number, y: number];

/** Index of a view seat's place in `Slots`. */
export const slotOf = (seat: number): number => (seat === 2 && !isFourGame(rData.gamePattern) ? 3 : seat);

/** Picks the value of a view seat. */
export const ofSeat = <T>(slots: Slots<T>, seat: number): T => slots[slotOf(seat)]!;

/** Same, with separate values for three and for four players. */
export const ofTable = <T>({ three, four }: { three: Slots<T>; four: Slots<T> }, seat: number): T =>
  ofSeat(isFourGame(rData.gamePattern) ? four : three, seat);

export const point = ([x, y]: Place): { x: number; y: number } => ({ x, y });
