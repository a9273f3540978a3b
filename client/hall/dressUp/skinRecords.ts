// Turns the server's lists into the rows of the wardrobe.

import type { Message } from '#protocol/messages.ts';
import { DressUpConfig } from './DressUpConfig.ts';

export enum SkinState {
  locked,
  owned,
  worn,
}

export interface SkinRecord {
  type: number;
  skinId: number;
  state: SkinState;
  /** Seconds since 1970, 0 for ever. */
  endTime: number;
  title: string;
  des: string;
  /** How many hands it can still be used for; 0 or less for items without such a limit. */
  useCount: number;
}

type Kind = Message<'common', 'S2C_ALL_SKIN_INFO'>['allSkinInfo'][number];

/** Sorts owned items first. If there are any, the default item leads the list. */
export function skinRecords({ type, skInfo }: Kind): SkinRecord[] {
  const isLocked = ({ state }: { state: number }): number => (state > 0 ? 0 : 1);
  const listed = [...skInfo]
    .sort((a, b) => isLocked(a) - isLocked(b) || a.skinId - b.skinId)
    .filter((skin) => DressUpConfig.getSkinIsShow(type, skin.skinId) && DressUpConfig.checkHaveThisOldSeasonSkin(skin))
    .map(({ skinId, state, endTime, count, unlockCount, useCount }) => ({
      type,
      skinId,
      state,
      endTime,
      title: DressUpConfig.getTtileCfg(type, skinId)?.personTtitle ?? '',
      des: DressUpConfig.getDes(type, skinId, Math.min(count, unlockCount), unlockCount, endTime),
      useCount,
    }));
  if (listed.length === 0) return [];
  const state = listed.some((skin) => skin.state === SkinState.worn) ? SkinState.owned : SkinState.worn;
  const title = DressUpConfig.getTtileCfg(type, 0)?.personTtitle ?? '';
  const plain = { type, skinId: 0, state, endTime: 0, title, des: DressUpConfig.getDes(type, 0), useCount: -1 };
  return [plain, ...listed];
}
