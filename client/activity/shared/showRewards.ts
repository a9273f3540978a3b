import { apc } from '#client/framework/apc.ts';
import type { RewardEntry } from '#client/src/manor/core/reward/rewardInfo.ts';

/** What the player got, under a headline. */
export function showRewards(title: string, propInfo: RewardEntry[], onClosed?: () => void): void {
  const { COMMON } = apc.ManorRewardDialogBtnType;
  const callBack = onClosed && { callBack: onClosed };
  apc.manorRewardDialog.showUI({ propInfo, dialogData: { title, btnType: COMMON, ...(callBack && { callBack }) } });
}
