/**
 * Labels keep the widths and pictures of single characters, each made when it is first shown. That takes less time than
 * to load them, so there is nothing to bring in ahead of the first screen.
 */
export async function initFontTextCache(): Promise<void> {}
