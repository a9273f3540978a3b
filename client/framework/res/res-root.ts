import { ResManager } from './res-manager.ts';

/** Loads and releases all assets. */
export const res = new ResManager();
