/** Kind of screen with round corners, from which the entries keep away. */
export const LONG_SCREEN = 2;
