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

/** The same for rewards of the way in which the game was started. During the login, they are shown in the lobby. */
export function showLaunchRewards(...reward: Parameters<typeof infoOf>): void {
  if (game.SCENE === Scene.Login) popQueueIns.append(ManorRewardDialog, LAST, infoOf(...reward));
  else showRewards(...reward);
}
