declare global {
  /** Models of the farm. Each adds itself. */
  // oxlint-disable-next-line typescript/no-empty-object-type
  interface FarmMembers {}
}

/** The farm of the logged-in player. Empty until its models are loaded. */
export const farm: FarmMembers = {};
