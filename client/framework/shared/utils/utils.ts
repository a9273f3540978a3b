// The utility functions, also available to hosts as `apc.utils`.

import { apc } from '../../apc.ts';
import * as utils from './members.ts';

export { utils };
export * from './type-tests.ts';
export { EngineUtilTool } from './engine-util-tool.ts';
export { defineGlobalVar, getGlobalVar, hasGlobalVar } from './global-vars.ts';
export { randomFloat } from './random.ts';
export { nextJSTick } from './waiting.ts';

/** A shared function that does nothing. @outside */
export const EmptyFunction = (): void => {};

declare global {
  interface ApcMembers {
    utils: typeof utils;
  }
}
apc.defineVar('utils', utils);
