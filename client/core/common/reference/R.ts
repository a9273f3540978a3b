import { createR } from '../../../framework/res/res-indexs.ts';

/** All assets by bundle, folder and name. */
export const R: any = createR();
