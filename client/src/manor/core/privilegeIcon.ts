import { SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';

/** Loads the picture of a privilege, or of a way to get an item. Both use the same numbers. */
export const loadPrivilegeIcon = async (retainer: Retainer, icon: number | string): Promise<SpriteFrame | null> =>
  (await retainer.load(R['manor-res'].intoRes(SpriteFrame, `achievement/${icon}`))).value ?? null;
