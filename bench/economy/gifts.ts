// Claims what the lobby offers, button by button.

import { rowsOf } from '../../server/configs.ts';
import type { Life } from './Life.ts';

/** Repeats a tap until the server refuses. */
function often(work: () => boolean, most = 100): void {
  for (let i = 0; i < most && work(); i++);
}

const isGranted = (answer: unknown): boolean => answer === null || typeof answer === 'object';

function signIn(life: Life): void {
  const sign = (operationType: number, checkActDay = 0) =>
    life.ask('common', 'C2S_CHECK_IN', { operationType, checkActDay }, 'S2C_CHECK_IN');
  sign(1);
  const calendar = life.ask('common', 'C2S_VIZ_AND_MANAGE_CHECK_IN', {}, 'S2C_VIZ_AND_MANAGE_CHECK_IN')!;
  for (const { sumDay, getState } of calendar.actInfo)
    if (!getState && calendar.dates.length >= sumDay) life.as('boxes of the sign-in', () => sign(5, sumDay));
}

function tasks(life: Life): void {
  const hall = () => life.ask('manage_task_cmd', 'C2S_TASK_HALL_NEW', {}, 'S2C_TASK_HALL_NEW')!;
  const claim = (list: readonly { taskType: number; taskId: number }[]): void => {
    for (const { taskType, taskId } of list)
      life.ask('manage_task_cmd', 'C2S_FINSH_TASK_NEW', { taskType, taskId }, 'S2C_FINSH_TASK_NEW');
  };
  const due = ({ state, vals: [now = 0, need = 0] }: { state: number; vals: number[] }): boolean =>
    state === 0 && now >= need;
  claim(hall().mTaskList.filter((task) => task.taskType !== 1 && due(task)));
  const { actVals, cycleTaskList } = hall();
  const points = (type: number): number => actVals[type === 5 ? 0 : 1] ?? 0;
  life.as('chests of day and week', () =>
    claim(cycleTaskList.filter(({ taskType, state, vals }) => state === 0 && points(taskType) >= vals[1]!)),
  );
}

function achievements(life: Life): void {
  const goals = new Map(rowsOf('cfg_achievement').map(({ id, checkVal }) => [id, checkVal]));
  const stages = rowsOf('cfg_achievementStage');
  const claim = (aType: number, aid: number) =>
    life.ask('manage_task_cmd', 'C2S_FINSH_ACHIEVEMENT', { aType, aid }, 'S2S_FINSH_ACHIEVEMENT')!.errCode === 0;
  const hall = () => life.ask('manage_task_cmd', 'C2S_ACHIEVEMENT_INFO', {}, 'S2C_ACHIEVEMENT_INFO')!;
  const { achievementList, obtainedId } = hall();
  const isDue = ({ aid, nowVal }: { aid: number; nowVal: number }): boolean =>
    !obtainedId.includes(aid) && nowVal >= goals.get(aid)!;
  for (const { aid } of achievementList.filter(isDue)) claim(1, aid);
  const { starInfo } = hall();
  const next = stages[starInfo?.obtainedId.length ?? 0];
  if (next && starInfo!.nowStar >= next.star) claim(2, next.id);
}

function newcomer(life: Life): void {
  const { actInfo } = life.ask('dayActivity', 'C2S_NEW_PLAYER_7DAY_ACT', {}, 'S2C_NEW_PLAYER_7DAY_ACT')!;
  for (const { day, isActivation, tasks: list } of actInfo?.dayMsg ?? [])
    for (const {
      id,
      isGot,
      Progress: [now = 0, need = 0],
    } of list)
      if (isActivation && !isGot && now >= need)
        life.ask('dayActivity', 'C2S_FINSH_NP7D_TASK', { day, id }, 'S2C_FINSH_NP7D_TASK');
}

function skyWild(life: Life): void {
  const week = life.call('newTask lzTask');
  if (typeof week === 'object')
    for (const { id, status } of week.task) if (status === 1) life.call('newTask lzReward', id);
  const { tActTask } = life.ask('dayActivity', 'C2S_TDLZ_ACT_INFO', {}, 'S2C_TDLZ_ACT_INFO')!;
  for (const { taskID, state, count, targetVal } of tActTask)
    if (state === 0 && count >= targetVal)
      life.ask('dayActivity', 'C2S_TDLZ_ACT_REWARD', { taskID }, 'S2C_TDLZ_ACT_REWARD');
}

/** Free for every player who opens the lobby. */
const FREE: Readonly<Record<string, (life: Life) => void>> = {
  'sign-in': signIn,
  mail: (life) => void life.call('VizWx.allMailReward'),
  'tasks of day and week': tasks,
  achievements,
  'seven days of a newcomer': newcomer,
  'end of a season': (life) =>
    life.look('season').ended
      ? void life.ask('common', 'C2S_SEASON_END_TITLEINFO', {}, 'S2C_SEASON_END_TITLEINFO')
      : undefined,
  'sky-wild tasks': skyWild,
  'lucky number': (life) => {
    life.call('distribute rankReward', 1);
    life.call('distribute reward');
  },
  'money bags': (life) => {
    for (const type of [3, 2, 1]) life.ask('common', 'C2S_DAILY_GIFT_OPEN', { type }, 'S2C_DAILY_GIFT_OPEN');
  },
};

/** Each for a video or a share. */
const FOR_VIDEOS: Readonly<Record<string, (life: Life) => void>> = {
  'sign-in once more': (life) => void life.ask('common', 'C2S_CHECK_IN', { operationType: 4 }, 'S2C_CHECK_IN'),
  'money bags once more': (life) => {
    for (const type of [3, 2, 1]) life.ask('common', 'C2S_DAILY_GIFT_OPEN', { type }, 'S2C_DAILY_GIFT_OPEN');
  },
  'coupons for videos': (life) => often(() => isGranted(life.call('freeRedPacket reward'))),
  'bar of videos': (life) => often(() => isGranted(life.call('freeGift reward'))),
  'multiplier draw': (life) => void life.call('bounsLottery reward'),
  'lucky wheel': (life) =>
    often(() => isGranted(life.call('vizLuckyTrun draw', 1)) && isGranted(life.call('vizLuckyTrun reward', 0, 1))),
  'free investment': (life) => {
    life.call('invert sensitize', 0);
    life.call('invert reward', 0);
  },
  'shares and follows': (life) => {
    for (const prop of [1, 2]) life.call('share shareReward', prop);
    for (const kind of [1, 2, 3]) life.call('welfare welfareReward', kind);
    life.call('shareRedPacket setStatus');
    life.call('shareRedPacket reward');
    life.call('share setTopic');
    life.call('share topicReward');
    life.call('landlordAct gameClubTask', 'enterGameClub');
    life.call('landlordAct gameClubTask', 'reward');
    life.call('subscribe reward');
  },
  'gift for the new year': (life) => void life.call('springWelfare reward'),
};

export function claimGifts(life: Life, watchesVideos: boolean): void {
  for (const [source, claim] of Object.entries({ ...FREE, ...(watchesVideos && FOR_VIDEOS) }))
    life.as(source, () => {
      life.pass(1000);
      claim(life);
    });
}

/** Uses the boxes and cards in the backpack, and spends the coupons. */
export function useBackpack(life: Life): void {
  life.as('backpack', () => {
    const { pInfo } = life.ask('knapsack', 'C2S_SHOW_KNAPSACK_INFO', {}, 'S2C_SHOW_KNAPSACK_INFO')!;
    for (const { id, count, canUse, cInfo, sellCount } of pInfo) {
      if (canUse === 1)
        life.ask('knapsack', 'C2S_USE_KNAPSACK', { id, subId: cInfo[0]?.id ?? 0, count }, 'S2C_USE_KNAPSACK');
      else if (sellCount > 0) life.ask('knapsack', 'C2S_SELL_KNAPSACK', { id, count }, 'S2C_SELL_KNAPSACK');
    }
  });
  life.as('coupons', () => {
    if (life.look('purse').coupons >= 800) life.call('VizWx.exchangeNew', 0, 8);
  });
}
