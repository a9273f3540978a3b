import { ResManager } from './res-manager.ts';

/** The one way to load and release assets. */
export const res = new ResManager();
