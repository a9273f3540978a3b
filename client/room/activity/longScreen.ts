/** Kind of screen on which the entries stand away from the round corners, and how far. */
export const LONG_SCREEN = 2;
export const LONG_SCREEN_SHIFT = 50;
