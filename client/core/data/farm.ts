declare global {
  /** Each of its models adds itself. */
  // oxlint-disable-next-line typescript/no-empty-object-type
  interface FarmMembers {}
}

/** The farm of the present login, before whose models are loaded it is empty. */
export const farm: FarmMembers = {};
