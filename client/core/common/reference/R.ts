import type { Routes } from '#generated/routes.d.ts';
import { createR } from '../../../framework/res/res-indexs.ts';

/** All assets by bundle, folder and name. A name that doesn't exist fails to compile. */
export const R = createR() as unknown as Routes;
