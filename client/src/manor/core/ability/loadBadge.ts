import { SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';

/** The badge of a kind of knowledge. */
export const loadBadge = async (retainer: Retainer, subId: number): Promise<SpriteFrame | null> =>
  (await retainer.load(R['manor-res'].intoRes(SpriteFrame, `image/badge/${subId}`))).value ?? null;
