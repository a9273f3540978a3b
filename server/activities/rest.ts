import type { Good } from '../goods.ts';
import { sendRest } from '../mail/box.ts';
import type { Player } from '../player.ts';

/** Sends unclaimed rewards of an activity by mail after its end. */
export const sendOfActivity = (player: Player, goods: readonly Good[]): void =>
  sendRest(player, '活动奖励', '您在活动中达成的奖励还没有领取', goods);
