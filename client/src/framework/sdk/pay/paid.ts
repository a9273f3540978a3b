/** Runs when the native shell has been paid. It is removed after each reply of the shell. */
export const purchase = { onPaid: null as (() => void) | null };
