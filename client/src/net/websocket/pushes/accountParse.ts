// Applies pushes about the account, unlocked features and activities.

import { takeTotals } from '#client/core/data/purse.ts';
import { serverSeconds } from '#client/core/data/serverTime.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import type { Message, MessageName } from '#protocol/messages.ts';
import { redDotCfg } from '../../../common/redPoint/RedDotCfg.ts';
import { SwitchControl } from '../../../framework/utils/SwitchControl.ts';

type Common<N extends MessageName<'common'>> = Message<'common', N>;
type WildTasks = Message<'dayActivity', 'S2C_TDLZ_ACT_PROGRESS'>['tActTask'];

const hasUnclaimed = (tasks: WildTasks): boolean =>
  tasks.some(({ count, targetVal, state }) => count >= targetVal && state === 0);

export const accountParse = {
  /** Ids of open activities. */
  activityId: [] as number[],

  getActIsOpen: (id: number): boolean => accountParse.activityId.includes(id),

  userInfoParse({ attestationTime, coin, fujuan, diamonds, xlcoin }: Common<'S2C_USER_INFO'>): true {
    const { experience } = user;
    experience.surplus = attestationTime;
    experience.realTime = attestationTime + serverSeconds();
    takeTotals({ coin, fuquan: fujuan, diamond: diamonds, bloodCoin: xlcoin });
    return true;
  },

  unLockDataParse({ uInfo }: Common<'S2C_UNLOCK_INFO'>): void {
    for (const { id, count, state } of uInfo) {
      const entry = user.unlockQueue.find((feature) => feature.id === id);
      if (entry) Object.assign(entry, { lockCount: count, islock: state });
    }
  },

  updateLockState({ errCode, id }: Common<'S2C_UNLOCK_STATE'>): void {
    const entry = user.unlockQueue.find((feature) => feature.id === id);
    if (errCode === 0 && entry) entry.islock = 2;
  },

  quickStartInfo({ qAllInfo }: Common<'S2C_QUICK_ALL_INFO'>): void {
    user.quickInfo = qAllInfo;
  },

  parseActSwitch({ aInfo, ids }: Message<'dayActivity', 'S2C_ACT_SWITCH_MSG'>): void {
    const discount = aInfo.find(({ id }) => id === 1);
    if (discount) {
      SwitchControl.preferenPropOpen = 1;
      SwitchControl.dayPropBuyFinish = discount.finishBuy;
    }
    if (ids.includes(2)) SwitchControl.luckyContinuation = true;
    if (ids.includes(3)) SwitchControl.winDouOpen = true;
    SwitchControl.checkPrefernOpen();
  },

  parseSkyWildPokerOpen(data: Message<'dayActivity', 'S2C_TDLZ_ACT_INFO'>): void {
    SwitchControl.skyWildPokerOpen = data.switch;
    SwitchControl.skyWildPokerAllFinish = data.allFinish;
    // At the start of a month, unclaimed rewards of the last one expire.
    redDotCfg.skyWildPokerRedState = hasUnclaimed(data.tActTask) ? 1 : 0;
  },

  parseSkyWildPokerRedPoint({ tActTask }: Message<'dayActivity', 'S2C_TDLZ_ACT_PROGRESS'>): void {
    if (hasUnclaimed(tActTask)) redDotCfg.skyWildPokerRedState = 1;
    events.emit('S2C_ACTIV_REDDOT_TIP');
  },
};
