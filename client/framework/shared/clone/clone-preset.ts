import { type CloneOptions, FunctionCloneType, GetterCloneType } from './clone-options.ts';

export enum ClonePreset {
  Standard,
  Exactly,
}

export const clonePresets: Record<'standard' | 'exactly', CloneOptions> = {
  standard: {
    includeNonenumerable: false,
    includeSymbol: true,
    usePrototype: true,
    useDescriptor: false,
    functionCloneType: FunctionCloneType.Skip,
    getterCloneType: GetterCloneType.Value,
  },
  exactly: {
    includeNonenumerable: true,
    includeSymbol: true,
    usePrototype: true,
    useDescriptor: true,
    functionCloneType: FunctionCloneType.Original,
    getterCloneType: GetterCloneType.Original,
  },
};
