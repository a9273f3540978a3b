/** Providers of ads take turns. */
export const nextProvider = (providers: readonly number[], index: number): number =>
  providers.length > 1 ? (index + 1) % providers.length : index;
