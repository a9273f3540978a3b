/** How many faces there are of each sex. The build draws them. */
export const HEADS = 24;

/** The address of a face on this host. */
export const headOf = (site: string, sex: number, number: number): string =>
  `http://${site}/heads/${sex}-${number}.webp`;
