import type { Routes } from '#generated/routes.d.ts';
import { createR } from '../../../framework/res/res-indexs.ts';

/** All assets by bundle, folder and name. Naming one that does not exist fails to compile. */
export const R = createR() as unknown as Routes;
