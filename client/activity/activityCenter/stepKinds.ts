/** What a step of a ladder counts. */
export enum StepKind {
  PaidEver = 1,
  PaidInActivity,
  PaidInDay,
  Spent,
}
