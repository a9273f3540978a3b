import { SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';

/** Pictures of privileges and of ways to items share their numbers. */
export const loadPrivilegeIcon = async (retainer: Retainer, icon: number | string): Promise<SpriteFrame | null> =>
  (await retainer.load(R['manor-res'].intoRes(SpriteFrame, `achievement/${icon}`))).value ?? null;
