// How privileges and knowledge shorten the farm's work, for client and server alike.

/** What is shortened, as the table of privileges numbers it. */
export enum Work {
  Planting = 3,
  Feeding = 4,
  Production = 5,
}

const WHOLE = 10_000;

/** `rate`: all that changes the time, in ten thousandths; -3000 takes 30% off. */
export const quickened = (time: number, rate: number): number =>
  Math.max(1, Math.round((time * (WHOLE + rate)) / WHOLE));
