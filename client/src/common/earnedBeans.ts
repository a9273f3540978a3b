// Beans of a lost hand that the player got back by watching a video, while the game asks whether to share for more. They are
// claimed after the answer, or by the next run if the page closes before.

import { user } from '#client/core/data/WxUserData.ts';
import { storage } from '#client/framework/persist/storage.ts';
import { HandReward } from '#protocol/numbers.ts';
import { socketSend } from '../net/websocket/ServerSend.ts';

const VIDEO = 1;
const NOBODY = -1;

export const noteEarnedBeans = (gameType: number): void => storage.set('earnedBeans', { uid: user.uid!, gameType });

/** Call when they are claimed or the next hand has begun. */
export const forgetEarnedBeans = (): void => storage.set('earnedBeans', { uid: NOBODY, gameType: 0 });

/** Returns true if there were any. */
export async function claimEarnedBeans(): Promise<boolean> {
  const { uid, gameType } = storage.get('earnedBeans');
  if (uid !== user.uid) return false;
  const reply = await socketSend.getAddReward(gameType, HandReward.LostBeans, VIDEO, true);
  if (reply) forgetEarnedBeans();
  return reply?.data.code === 0;
}
