/** Runs when the native shell has been paid. Each answer of the shell takes it away. */
export const purchase = { onPaid: null as (() => void) | null };
