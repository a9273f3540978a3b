/** What the shop's pages name by these numbers. */
export const CardSale = { week: 2001, month: 2002, quarter: 2003 } as const;
export const Sale = {
  first: 3001,
  flash: 3002,
  beans: 1003,
  diamonds: 1103,
  investment: 3302,
  jar: 4201,
} as const;
