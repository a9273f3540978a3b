// Helpers shared by a title's page and the promotion dialog.

import type { Node, SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { playGain } from '#client/framework/audio/clicks.ts';
import type { Retainer } from '#client/framework/retainer/retainer.ts';
import type { Result } from '#client/framework/shared/task/result.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { showPicture } from '../../common/visual/showPicture.ts';
import {
  ManorPromotionJumpType,
  type ManorRoleTitleHelper,
  type ManorRoleTitleItemData,
} from '../core/title/ManorPromotionTitle.ts';

/** A requirement of a title. */
export interface Need {
  jumpType: ManorPromotionJumpType;
  nowPg: number;
  maxPg: number;
  txt: string;
}

const PLATE_SIZE = 250;
const { LEVEL, POPULATION, REPUTAIION, BEAUTIFUL } = ManorPromotionJumpType;

export const titles = (): ManorRoleTitleHelper => farm.player!.roleTitle;

export function needsOf(row: ManorRoleTitleItemData): Need[] {
  const { manorLevel, manorPoPulation, manorReputation, manorBeautiful } = titles();
  const all: readonly Need[] = [
    { jumpType: LEVEL, nowPg: manorLevel, maxPg: row.manorLevel, txt: '庄园等级' },
    { jumpType: POPULATION, nowPg: manorPoPulation, maxPg: row.manorPoPulation, txt: '庄园人口' },
    { jumpType: REPUTAIION, nowPg: manorReputation, maxPg: row.reputation, txt: '庄园信誉值' },
    { jumpType: BEAUTIFUL, nowPg: manorBeautiful, maxPg: row.beautiful, txt: '庄园美观值' },
  ];
  return all.filter(({ maxPg }) => maxPg > 0);
}

/** Shows the background or the lettering of a title. Resolves to false if the title has no such picture. */
export function showTitle(owner: { retainer: Retainer }, node: Node, name: string): Promise<boolean> {
  const loading = titles()
    .getIdentityIcon(owner, name)
    .then((loaded): SpriteFrame | null => (loaded?.ok ? loaded.value : null));
  return showPicture(node, loading, PLATE_SIZE);
}

/** Returns whether the request succeeded, and shows the error if not. */
export function succeeded(result: Result<unknown>): boolean {
  if (!result.ok) toast.show(String(result.err));
  return result.ok;
}

/** Promotes the farmer to the next title. Returns false after telling the player why the server refused. */
export async function promote(onDone?: () => void): Promise<boolean> {
  const risen = await titles().upTitleLevel();
  if (!succeeded(risen)) return false;
  titles().refreshAllPoint();
  titles().event.refreshUI.emit();
  onDone?.();
  playGain(R.gameSound.sound.synthesis.up);
  toast.show('晋升成功');
  return true;
}
