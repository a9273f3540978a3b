// Member cards: beans at once, a daily reward, and advantages at the table and in the shop.

import { RewardStatus } from '#protocol/numbers.ts';
import type { VipCard } from '#protocol/webApi.ts';
import { DAY_MS, dayOf, seconds } from '../clock.ts';
import { rowsOf } from '../configs.ts';
import { award, type Good, onWire, summed, tellRoom } from '../goods.ts';
import { BEANS } from '../items.ts';
import { sendRest } from '../mail/box.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import { Privilege } from '../privileges.ts';
import type { Module } from '../server.ts';
import { refuse } from '../web.ts';

declare global {
  interface AccountSections {
    /**
     * `cards`: card → its end in milliseconds, and the last day whose reward was granted. `trial`: the free trial was used.
     */
    membership: { cards: Record<number, { end: number; day: number }>; trial: boolean; isEndTold: boolean };
  }
}

const WEEK_CARD = 0;
const TRIAL_DAYS = 3;

type Card = (typeof CARDS)[number];
const NAMES = ['会员周卡', '会员月卡', '会员季卡'];
/** Original prices, shown crossed out. */
const ORIGINS = [0, 50, 150];
const CARDS = rowsOf('cfg_monthlyCard');
const goodsOf = (pairs: Card['dailyReward']): Good[] => pairs.map(([id, num]) => ({ id, num }));
const beansIn = (pairs: Card['dailyReward']): number => pairs.find(([id]) => id === BEANS)?.[1] ?? 0;
const FIRST_NUMBER = 2001;
/** The privilege of more farm income, the same for every member card. */
const INCOME = 2;
const PRIVILEGES = new Map(rowsOf('cfg_manorPrivilege').map((row) => [row.privilegeId, row]));
const isOf = (id: number, kind: Privilege): boolean => PRIVILEGES.get(id)?.privilegeType === Number(kind);

const benefitsOf = ({ privilege }: Card) => {
  const signIn = PRIVILEGES.get(privilege.find((id) => isOf(id, Privilege.SignIn))!)!;
  return [
    { icon: 'shop', text: '商城加量5%' },
    { icon: 'safe', text: '保险箱存豆' },
    { icon: 'record', text: '战绩明细' },
    { icon: 'sign', text: `签到加量${signIn.effectValue / 100}%` },
  ];
};

const now = (player: Player): number => player.server.clock.now();

/** True once, after the free trial has ended. */
export function trialHasEnded(player: Player): boolean {
  const own = player.data('membership');
  if (!own.trial || own.isEndTold || isMember(player)) return false;
  own.isEndTold = true;
  return true;
}

/** Only players who never had a card can use the free trial. */
export const mayTry = (player: Player): boolean =>
  !player.data('membership').trial && Object.keys(player.data('membership').cards).length === 0;

/** The active cards, the best one last. `end`: in milliseconds. */
export const cardsOf = (player: Player): { vlevel: number; end: number }[] =>
  Object.entries(player.data('membership').cards)
    .map(([card, { end }]) => ({ vlevel: Number(card), end }))
    .filter(({ end }) => end > now(player));

/** The best active card, and how many seconds it has left. */
export function membershipOf(player: Player): { vlevel: number; end: number } {
  const { vlevel, end } = cardsOf(player).at(-1) ?? { vlevel: -1, end: 0 };
  return { vlevel, end: Math.max(0, Math.ceil((end - now(player)) / 1000)) };
}
export const isMember = (player: Player): boolean => membershipOf(player).vlevel >= 0;

/** Sends the daily rewards that were not claimed by mail, as the card has paid for all its days. */
function settle(player: Player): void {
  const yesterday = dayOf(now(player)) - 1;
  const goods = Object.entries(player.data('membership').cards).flatMap(([card, own]) => {
    // The card ends during its last day, which therefore has no reward of its own.
    const last = Math.min(yesterday, dayOf(own.end) - 1);
    const missed = own.day > 0 ? Math.max(0, last - own.day) : 0;
    own.day = Math.max(own.day, last);
    return missed > 0
      ? goodsOf(CARDS[Number(card)]!.dailyReward).map(({ id, num }) => ({ id, num: missed * num }))
      : [];
  });
  sendRest(player, '会员奖励', '您的会员每日奖励还没有领取', goods);
}

function prolong(player: Player, card: number, days: number): void {
  settle(player);
  const { cards } = player.data('membership');
  const { end = 0, day = 0 } = cards[card] ?? {};
  cards[card] = { end: Math.max(end, now(player)) + days * DAY_MS, day: Math.max(day, dayOf(now(player)) - 1) };
  tellRoom(player);
}

/** The status of today's reward. `None`: the player has no such card. */
function statusOf(player: Player, card: number): number {
  const owned = player.data('membership').cards[card];
  if (!owned || owned.end <= now(player)) return RewardStatus.None;
  return owned.day === dayOf(now(player)) ? RewardStatus.Claimed : RewardStatus.Claimable;
}

function takeDaily(player: Player, card: number): Good[] {
  // The claim may arrive before the midnight timer.
  settle(player);
  player.data('membership').cards[card]!.day = dayOf(now(player));
  const reward = goodsOf(CARDS[card]!.dailyReward);
  award(player, reward);
  return reward;
}

const waiting = (player: Player): number[] =>
  [...CARDS.keys()].filter((card) => statusOf(player, card) === RewardStatus.Claimable);
export const hasDailyReward = (player: Player): boolean => waiting(player).length > 0;

function describe(player: Player, card: Card, vlevel: number): VipCard {
  const { effectiveTime: days, sellingPrice: use, purchaseReward, dailyReward } = card;
  const [fisrt, day] = [beansIn(purchaseReward), beansIn(dailyReward)];
  const end = player.data('membership').cards[vlevel]?.end ?? 0;
  const benefits = benefitsOf(card);
  return {
    id: FIRST_NUMBER + vlevel,
    applecfg: '',
    vlevel,
    status: statusOf(player, vlevel),
    surplus: Math.max(0, Math.ceil((end - now(player)) / 1000)),
    use,
    origin: ORIGINS[vlevel]!,
    rewardTips: { fisrt, day, all: fisrt + days * day },
    iconNew: benefits,
    reward: goodsOf(dailyReward),
    icon: benefits,
    tips: [`立得<color=#e4573f>${fisrt / 10_000}万</c>游戏豆`, `每日领取<color=#e4573f>${day / 10_000}万</c>游戏豆`],
    continueMonth: { use: 0, id: 0, applecfg: '' },
  };
}

const membership: Module = (server) => {
  server.keep('membership', () => ({ cards: {}, trial: false, isEndTold: false }));
  server.onDay(settle);
  server.privileges.push((player) => {
    const held = cardsOf(player).flatMap(({ vlevel }) => CARDS[vlevel]!.privilege);
    return held.length > 0 ? [INCOME, ...held.filter((id) => !isOf(id, Privilege.Income))] : [];
  });

  CARDS.forEach(({ effectiveTime, sellingPrice: price, purchaseReward }, card) =>
    server.catalogue.add(FIRST_NUMBER + card, {
      name: NAMES[card]!,
      price,
      deliver(player) {
        prolong(player, card, effectiveTime);
        const reward = goodsOf(purchaseReward);
        award(player, reward);
        player.push('manage_hall_cmd', 'S2C_MONTH_CARD_BUY_MESSAGE', { reward: onWire(reward) });
      },
    }),
  );

  server.on('manage_hall_cmd', {
    C2S_MONTH_CARD_INFO: (player) =>
      say('manage_hall_cmd', 'S2C_MONTH_CARD_INFO', {
        cards: CARDS.map((_, cardType) => {
          const { end = 0 } = player.data('membership').cards[cardType] ?? {};
          return { cardType, status: statusOf(player, cardType), endTime: seconds(end) };
        }),
      }),
    C2S_MONTH_CARD_GET(player) {
      const reward = summed(waiting(player).flatMap((card) => takeDaily(player, card)));
      return say('manage_hall_cmd', 'S2C_MONTH_CARD_GET', {
        errCode: reward.length > 0 ? 0 : 1,
        reward: onWire(reward),
      });
    },
  });

  server.web.on({
    'VizWx.vipInfoNew': (player) => CARDS.map((card, vlevel) => describe(player, card, vlevel)),
    'VizWx.vipReward'(player, [text]) {
      const vlevel = Number(text);
      const card = CARDS[vlevel];
      const status = card ? statusOf(player, vlevel) : RewardStatus.None;
      if (!card || status === RewardStatus.None) return refuse('会员卡已到期');
      if (status === RewardStatus.Claimed) return refuse('今日奖励已领取');
      return takeDaily(player, vlevel).map(({ id, num }) => ({ id, num, rtp: 4, tid: id }));
    },
    'VizWx.roomAct': (player) => ({ act: { inspectVip: mayTry(player) ? 1 : 0 } }),
    'inspectVip init': (player) => ({
      reward: {
        tips: ['商城购买加量5%', '保险箱可存入游戏豆', '可查看对局战绩明细', '每日领取50万游戏豆'],
        inspect: mayTry(player) ? 1 : 0,
      },
    }),
    'inspectVip reward'(player) {
      if (!mayTry(player)) return refuse('您已经体验过会员了');
      player.data('membership').trial = true;
      prolong(player, WEEK_CARD, TRIAL_DAYS);
      return null;
    },
  });
};
export default membership;
