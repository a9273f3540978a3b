export enum GetterCloneType {
  /** Keeps the getter and setter. */
  Original,
  /** Copies the current value. */
  Value,
  /** Leaves the property out. */
  Skip,
}

export enum FunctionCloneType {
  Original,
  /** Compiled again from its source text, so it loses its closure. */
  Eval,
  Skip,
}

export interface CloneOptions {
  includeNonenumerable: boolean;
  includeSymbol: boolean;
  /** The copy has the same class as the original. */
  usePrototype: boolean;
  /** Copies property descriptors. `getterCloneType` only applies then. */
  useDescriptor: boolean;
  functionCloneType: FunctionCloneType;
  getterCloneType: GetterCloneType;
}
