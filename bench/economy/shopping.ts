// The purchases of a paying player, and the rewards that follow.

import type { Life } from './Life.ts';

/** Order numbers of the products. */
const Sale = {
  first: 3001,
  flash: 3002,
  beans: 1003,
  diamonds: 1103,
  investment: 3302,
  jar: 4201,
  weekCard: 2001,
  monthCard: 2002,
  seasonCard: 2003,
} as const;
const TEN_DRAWS = 180;

/** Claims the rewards for payments and for spent diamonds. */
function ladders(life: Life): void {
  const ever = life.ask('dayActivity', 'C2S_ACCRUAL_RECHARGE', {}, 'S2C_ACCRUAL_RECHARGE')!.rechInfo;
  const month = life.ask('dayActivity', 'C2S_ACTIV_ACCRUAL_RECHARGE', {}, 'S2C_ACTIV_ACCRUAL_RECHARGE')!.rechInfo;
  const day = life.ask('dayActivity', 'C2S_DAY_RECHARGE', {}, 'S2C_DAY_RECHARGE')!.rechInfo;
  const isDue = (step: { state: number; recharge: number; needRecharge: number }): boolean =>
    step.state === 0 && step.recharge >= step.needRecharge;
  for (const { id } of ever.filter(isDue))
    life.ask('dayActivity', 'C2S_RECHARGE_REWARD', { id }, 'S2C_RECHARGE_REWARD');
  for (const { id } of month.filter(isDue))
    life.ask('dayActivity', 'C2S_ACTIV_RECHARGE_REWARD', { id }, 'S2C_ACTIV_RECHARGE_REWARD');
  for (const { id } of day.filter(isDue))
    life.ask('dayActivity', 'C2S_DAY_RECHARGE_REWARD', { id }, 'S2C_DAY_RECHARGE_REWARD');
  const spent = life.ask('dayActivity', 'C2S_ACTIV_CONSUME', {}, 'S2C_ACTIV_CONSUME')!.consuInfo;
  for (const { taskID, id, state, consume, needConsume } of spent)
    if (state === 0 && consume >= needConsume)
      life.ask('dayActivity', 'C2S_ACTIV_CONSUME_REWARD', { taskID, id }, 'S2C_ACTIV_CONSUME_REWARD');
}

/** Spends the score for spent diamonds on the most expensive reward that it is enough for. */
function points(life: Life): void {
  const { score, rInfo } = life.ask('exchange', 'C2S_SHOW_SCORE_EXCHANGE_INFO', {}, 'S2C_SHOW_SCORE_EXCHANGE_INFO')!;
  const offer = rInfo.filter(({ needScore }) => needScore >= 300 && needScore <= score).at(-1);
  if (offer) life.ask('exchange', 'C2S_SCORE_EXCHANGE_INFO', { id: offer.id, exchCount: 1 }, 'S2C_SCORE_EXCHANGE_INFO');
}

function nobleRewards(life: Life): void {
  const { nobleLv, getNobleLv } = life.ask('common', 'C2S_GET_NOBLE_HOME_INFO', {}, 'S2C_RET_NOBLE_HOME_INFO')!;
  for (let level = 1; level <= nobleLv; level++)
    if (!getNobleLv.includes(level))
      life.ask('common', 'C2S_GET_NOBLE_LV_REWARD', { nobleLv: level }, 'S2C_RET_NOBLE_LV_REWARD');
}

function spendDiamonds(life: Life): void {
  life.as('diamonds: props at a discount', () => {
    for (const gid of [1, 2, 3, 4, 5, 6])
      if (life.look('purse').diamonds > 5 * TEN_DRAWS)
        life.ask('dayActivity', 'C2S_BUY_DIS_SHOP_GOODS', { gid, cnt: 1 }, 'S2C_BUY_DIS_SHOP_GOODS');
  });
  life.as('diamonds: lucky streak', () => {
    if (life.look('purse').diamonds > TEN_DRAWS)
      life.ask('dayActivity', 'C2S_HYLL_OPEN_REWARD', { cnt: 10 }, 'S2C_HYLL_OPEN_REWARD');
  });
}

/** Begins with small purchases, then buys a member card whenever one ends, a pass for each season, and diamonds. */
export function shop(life: Life, day: number): void {
  if (day === 0) life.buy(Sale.first);
  if (day === 1) life.buy(Sale.weekCard);
  if (day % 30 === 8) life.buy(Sale.monthCard);
  if (day === 40) life.buy(Sale.seasonCard);
  if (day % 7 === 2) life.buy(Sale.diamonds);
  if (day % 14 === 3) life.buy(Sale.investment);
  if (day % 10 === 5) life.buy(Sale.beans);
  life.buy(Sale.flash);
  const pass = life.ask('manage_activity_cmd', 'C2S_GET_PASS_HOME_INFO', {}, 'S2C_RET_PASS_HOME_INFO')!.homeInfo!;
  if (pass.passType === 1) life.buy(pass.priceInfo.find(({ price }) => price > 0)!.buyId);
  if (day % 7 === 4) life.buy(Sale.jar);

  life.as('first purchase, day by day', () => {
    for (const step of [1, 2, 3]) life.call('vizShop vizMnFirstReward', step);
  });
  life.as('member cards, day by day', () => {
    for (const card of [0, 1, 2]) life.call('VizWx.vipReward', card);
  });
  life.as('investment, day by day', () => void life.call('invert reward', 2));
  life.as('ladders of payments', () => ladders(life));
  life.as('points of spent diamonds', () => points(life));
  life.as('noble levels', () => nobleRewards(life));
  spendDiamonds(life);
}

/** The jar is opened before the hands and emptied after them. */
export function openJar(life: Life): void {
  life.ask('dayActivity', 'C2C_YJG_OPEN_CHALLENGE', { id: 1 }, 'S2C_YJG_OPEN_CHALLENGE');
}
export function emptyJar(life: Life): void {
  life.as('jar', () => life.ask('dayActivity', 'C2C_YJG_OPEN_REWARD', { id: 1 }, 'S2C_YJG_OPEN_REWARD'));
}
