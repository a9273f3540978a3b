// Beans of a lost hand that a video has brought back, while the player is asked whether to share for more: they are claimed
// when he has answered. If the page closes before, the next one claims them.

import { user } from '#client/core/data/WxUserData.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { HandReward } from '#protocol/numbers.ts';
import { socketSend } from '../net/websocket/ServerSend.ts';

const VIDEO = 1;
const NOBODY = -1;

export const noteEarnedBeans = (gameType: number): void => storage.set('earnedBeans', { uid: user.uid!, gameType });

/** They are claimed, or another hand has begun. */
export const forgetEarnedBeans = (): void => storage.set('earnedBeans', { uid: NOBODY, gameType: 0 });

/** True when there were some. */
export async function claimEarnedBeans(): Promise<boolean> {
  const { uid, gameType } = storage.get('earnedBeans');
  if (uid !== user.uid) return false;
  const reply = await socketSend.getAddReward(gameType, HandReward.LostBeans, VIDEO, true);
  if (reply) forgetEarnedBeans();
  return reply?.data.code === 0;
}
