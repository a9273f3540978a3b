// How privileges and knowledge shorten the farm's working times, shared by client and server.

/** Kinds of work, numbered as in the table of privileges. */
export enum Work {
  Planting = 3,
  Feeding = 4,
  Production = 5,
}

const WHOLE = 10_000;

/** Shortens a time by all effects together. `rate` is in hundredths of a percent: -3000 takes 30% off. */
export const quickened = (time: number, rate: number): number =>
  Math.max(1, Math.round((time * (WHOLE + rate)) / WHOLE));
