/** Lets frames and other callbacks run meanwhile, also with 0. */
export const sleep = (milliseconds: number): Promise<void> =>
  new Promise((resolve) => void setTimeout(resolve, milliseconds));

export const nextJSTick = (callback: () => void): void => void setTimeout(callback, 0);
