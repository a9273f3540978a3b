/** Screen type with round corners. Buttons keep away from them. */
export const LONG_SCREEN = 2;
