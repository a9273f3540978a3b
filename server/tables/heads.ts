/** Portraits per gender. The build draws them. */
export const HEADS = 24;

/** The address of a portrait on this host. */
export const headOf = (site: string, sex: number, number: number): string =>
  `http://${site}/heads/${sex}-${number}.webp`;
