// The tasks of new players, as the server sent them.

import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { ask, claim, read } from '#client/src/net/ask.ts';
import type { Message } from '#protocol/messages.ts';
import { RewardStatus } from '#protocol/numbers.ts';

declare global {
  interface Doors {
    NewPlayerAct?: typeof NewPlayerAct;
  }
}

export type NoviceAct = NonNullable<Message<'dayActivity', 'S2C_NEW_PLAYER_7DAY_ACT'>['actInfo']>;
export type NoviceTask = NoviceAct['dayMsg'][number]['tasks'][number];
/** 0: open. */
export function stateOf({ isGot, Progress: [done = 0, target = 0] }: NoviceTask): number {
  if (isGot) return RewardStatus.Claimed;
  return done >= target ? RewardStatus.Claimable : RewardStatus.None;
}

export const isClaimable = (task: NoviceTask): boolean => stateOf(task) === RewardStatus.Claimable;

type Gifts = Message<'dayActivity', 'S2C_FINSH_NP7D_TASK'>['list'];

const REFUSALS: Readonly<Record<number, string>> = {
  [-1]: '任务已结束',
  1: '任务未激活',
  2: '任务未完成',
  3: '奖励已领取',
};

export const NewPlayerAct = {
  /** From the last reply that had it. */
  actInfo: undefined as NoviceAct | undefined,

  async commandSend(callback: (act?: NoviceAct) => void): Promise<void> {
    const { value } = await read('dayActivity', ['C2S_NEW_PLAYER_7DAY_ACT', 'S2C_NEW_PLAYER_7DAY_ACT'], null);
    if (!value?.actInfo) return callback();
    this.actInfo = value.actInfo;
    callback(this.actInfo);
  },

  /** Stores until when there are tasks, and whether a reward can be claimed, for the buttons that open them. */
  note(act?: NoviceAct): void {
    user.newPlayerActEndTime = act?.times[1] ?? 0;
    const isLit = act?.dayMsg.some(({ tasks }) => tasks.some(isClaimable));
    user.redPointStatus.newPlayerActState = isLit ? 1 : 0;
  },

  async getReward(day: number, id: number, callback: (gifts: Gifts) => void): Promise<void> {
    const names = ['C2S_FINSH_NP7D_TASK', 'S2C_FINSH_NP7D_TASK'] as const;
    const claimed = await ask(this, () => claim('dayActivity', names, { day, id }, REFUSALS));
    if (claimed && claimed.list.length > 0) callback(claimed.list);
  },
};

apc.defineVar('NewPlayerAct', NewPlayerAct);
