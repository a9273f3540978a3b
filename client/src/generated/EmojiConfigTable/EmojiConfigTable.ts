/*
 * Looks up throwable props in `cfg_emoji` by `type`, for their picture and for who may use them.
 */
import { R } from '../../../core/common/reference/R.ts';
import { JsonMapConfigTable } from '../../../framework/config/JsonMapConfigTable.ts';
import type { EmojiConfigType } from './EmojiConfigType.ts';

export class EmojiConfigTable extends JsonMapConfigTable<EmojiConfigType> {
  constructor() {
    super(R['gameJson-assets'].configs.cfg_emoji, 'type');
  }

  /** @outside */
  getIconInfo(type: number): { isSuper: string; fileName: string } | undefined {
    const icon = this.get(type)?.icon;
    return icon && { isSuper: icon[0], fileName: icon[1] };
  }

  /** Member levels: -1: none, 0: week card, 1: month card, 2: quarter card. */
  isUnlock(memberLevel: number, type: number): boolean {
    const unlock = this.get(type)?.unlock ?? -1;
    // Month card holders (1) reach `unlock` 2 but not 3. The test for -1 is needed because any
    // level would pass the comparison.
    return unlock !== -1 && memberLevel + 1 >= unlock;
  }
}

export const emojiConfigTable = new EmojiConfigTable();
