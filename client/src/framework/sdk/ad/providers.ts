/** The provider after this one. They take turns. */
export const nextProvider = (providers: readonly number[], index: number): number =>
  providers.length > 1 ? (index + 1) % providers.length : index;
