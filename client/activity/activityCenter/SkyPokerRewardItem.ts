import type { SpriteFrame } from '#engine';
import type { Message } from '#protocol/messages.ts';
import { RewardIcon } from './RewardIcon.ts';

export type EventTask = Message<'dayActivity', 'S2C_TDLZ_ACT_INFO'>['tActTask'][number];

/** The event's card face. */
export const CARD_FACE = 6001;
const MARGIN = 0.12;

export class SkyPokerRewardItem extends RewardIcon {
  poker: SpriteFrame | null = null;
  data: EventTask['rewards'][number] | null = null;

  initData(reward: EventTask['rewards'][number]): void {
    this.data = reward;
    this.showItem(reward.id, reward.cnt);
    if (reward.id === CARD_FACE) this.put(this.poker, MARGIN);
  }
}
