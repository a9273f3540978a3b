import type { DotName } from '#client/src/framework/dot/DotData.ts';

/** Bonuses after a hand: lost beans returned, winnings doubled, winnings paid that a loser could not cover. */
export enum Bonus {
  NoLoss = 2,
  WinDouble,
  FullWin = 5,
}

interface BonusKind {
  title: string;
  text: string;
  shown: DotName[];
  /** Statistics events for a tap: on the video button, on the share button. */
  tapped: [DotName, DotName];
  tips: [string, string];
  /** Number of the daily task that it counts for. */
  task: number;
}

export const BONUS_KINDS: Readonly<Record<Bonus, BonusKind>> = {
  [Bonus.NoLoss]: {
    title: '免 输',
    text: '{ZWF}返还对局输掉的游戏豆',
    shown: ['noLose_show', 'noLose_eject_tv_exposure', 'show_noLose_reward'],
    tapped: ['noLose_eject_click_tv', 'noLose_eject_click_share'],
    tips: ['免输领奖', '免输'],
    task: 19,
  },
  [Bonus.WinDouble]: {
    title: '赢加倍',
    text: '{ZWF}赢取加倍豆子奖励',
    shown: ['winDouble_show', 'winDouble_eject_tv_exposure', 'show_double_reward'],
    tapped: ['winDouble_eject_click_tv', 'winDouble_eject_click_share'],
    tips: ['赢加倍领奖', '翻倍奖励'],
    task: 20,
  },
  [Bonus.FullWin]: {
    title: '满额赢豆',
    text: '有玩家不够输，{ZWF}领取剩余豆子',
    shown: ['maxWin_show', 'maxWin_eject_tv_exposure', 'show_maxWin_reward'],
    tapped: ['maxWin_eject_click_tv', 'maxWin_eject_click_share'],
    tips: ['满额赢豆', '满额赢豆'],
    task: 21,
  },
};
