/*
 * Gathers the assets of the bundle: the default exports of its modules by path, and the skeletons
 * of the generated figures.
 */
import { SkeletonData } from '#engine';
import figures from '#generated/figures/manor-res.json';

/**
 * The pattern for .ts files asks for at least one folder, which keeps art.ts and this module out.
 * The skeletons come last and win if a key occurs twice.
 */
export default {
  ...import.meta.glob(['./**/*.tsx', './*/**/*.ts', '!./**/*.test.*'], { eager: true, import: 'default' }),
  ...SkeletonData.ofBundle('manor-res', figures as never),
};
