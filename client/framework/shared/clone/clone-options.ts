export enum GetterCloneType {
  /** A property keeps its definition. */
  Original,
  /** A property gets a copy of its present value. */
  Value,
  /** Properties are left out. */
  Skip,
}

export enum FunctionCloneType {
  Original,
  /** Compiled again from its source text, without the variables around it. */
  Eval,
  Skip,
}

export interface CloneOptions {
  includeNonenumerable: boolean;
  includeSymbol: boolean;
  /** A copy keeps the class of its source. */
  usePrototype: boolean;
  /** Copies properties by their definitions; only then `getterCloneType` counts. */
  useDescriptor: boolean;
  functionCloneType: FunctionCloneType;
  getterCloneType: GetterCloneType;
}
