import { game } from '#client/core/data/GameData.ts';
import { popQueueIns } from '#client/framework/ui/PopupQueueManager.ts';
import { ManorRewardDialog } from '#client/src/manor/core/reward/ManorRewardDialog.ts';
import { BtnType, type RewardEntry, type RewardInfo } from '#client/src/manor/core/reward/rewardInfo.ts';
import { Scene } from '#protocol/numbers.ts';

const LAST = 1;

function infoOf(title: string, propInfo: RewardEntry[], onClosed?: () => void): RewardInfo {
  const { COMMON } = BtnType;
  const callBack = onClosed && { callBack: onClosed };
  return { propInfo, dialogData: { title, btnType: COMMON, ...(callBack && { callBack }) } };
}

/** Shows rewards under a headline. */
export const showRewards = (...reward: Parameters<typeof infoOf>): void => ManorRewardDialog.showUI(infoOf(...reward));

/**
 * Like `showRewards`, for rewards that depend on how the game was opened, such as through a friend's link. During the login,
 * they are kept for the lobby.
 */
export function showLaunchRewards(...reward: Parameters<typeof infoOf>): void {
  if (game.SCENE === Scene.Login) popQueueIns.append(ManorRewardDialog, LAST, infoOf(...reward));
  else showRewards(...reward);
}
