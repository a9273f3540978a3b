// The gift for players who return after a long time: seven rewards, one per day with a login.

import { RewardStatus } from '#protocol/numbers.ts';
import type { Item } from '#protocol/webApi.ts';
import { DAY_MS, dayOf } from '../clock.ts';
import { award } from '../goods.ts';
import { sendRest } from '../mail/box.ts';
import type { Player } from '../player.ts';
import type { GameServer } from '../server.ts';
import { refuse } from '../web.ts';
import { sendJar } from './beanJar.ts';

declare global {
  interface AccountSections {
    /** `seen`, `reached`, `claimed`: numbers of days. `start`: in milliseconds, 0 for no gift. */
    returnGift: { seen: number; start: number; reached: number; claimed: number };
  }
}

/** Days of absence that make a returning player. */
const DAYS_AWAY = 7;
const GIFT_MS = 15 * DAY_MS;

const REWARDS = [
  { tid: 50, num: 50_000 },
  { tid: 51, num: 5 },
  { tid: 50, num: 100_000 },
  { tid: 53, num: 5 },
  { tid: 50, num: 200_000 },
  { tid: 52, num: 5 },
  { tid: 50, num: 500_000 },
];

const secondsLeft = (player: Player): number => {
  const { start } = player.data('returnGift');
  return start === 0 ? 0 : Math.max(0, Math.floor((start + GIFT_MS - player.server.clock.now()) / 1000));
};

/** How long the gift lasts; 0 if nothing is left to claim. */
export const secondsOfGift = (player: Player): number =>
  player.data('returnGift').claimed === REWARDS.length ? 0 : secondsLeft(player);

function takeAll(player: Player): Item[] {
  const gift = player.data('returnGift');
  const rewards = REWARDS.slice(gift.claimed, gift.reached);
  gift.claimed = gift.reached;
  return rewards.map(({ tid: id, num }) => ({ id, num }));
}

/** Sends unlocked but unclaimed rewards by mail when the gift ends. */
const settle = (player: Player): void =>
  sendRest(player, '回归大礼', '回归大礼已经结束，您还有奖励没有领取', takeAll(player));

/** Unlocks one more reward on each day with a login. */
export function welcomeBack(player: Player): void {
  const gift = player.data('returnGift');
  const day = dayOf(player.server.clock.now());
  const isBack = gift.seen > 0 && day - gift.seen >= DAYS_AWAY;
  // A new gift replaces one that is still running.
  if (isBack || secondsLeft(player) === 0) settle(player);
  if (isBack) Object.assign(gift, { start: player.server.clock.now(), reached: 0, claimed: 0 });
  if (secondsOfGift(player) > 0) sendJar(player);
  if (gift.seen === day) return;
  gift.seen = day;
  if (secondsOfGift(player) > 0 && gift.reached < REWARDS.length) gift.reached++;
}

const isOpen = (player: Player): boolean => {
  const { reached, claimed } = player.data('returnGift');
  return secondsOfGift(player) > 0 && claimed < reached;
};

/** Whether a reward can be claimed, and how many seconds the gift lasts. */
export const recurrence = (player: Player): [dot: number, seconds: number] => [
  isOpen(player) ? 1 : 0,
  secondsOfGift(player),
];

export function openReturnGifts(server: GameServer): void {
  server.keep('returnGift', () => ({ seen: 0, start: 0, reached: 0, claimed: 0 }));
  // A player who stays past midnight has been here on both days, even if the connection dropped in between.
  server.onDay(welcomeBack);
  server.web.on({
    'vizRecurrence init'(player) {
      const surplusTime = secondsLeft(player);
      if (surplusTime === 0) return refuse('活动已结束');
      const { reached, claimed } = player.data('returnGift');
      const stateOf = (index: number): number =>
        index < claimed ? RewardStatus.Claimed : index < reached ? RewardStatus.Claimable : RewardStatus.None;
      return {
        surplusTime,
        status: isOpen(player) ? RewardStatus.Claimable : RewardStatus.Claimed,
        reward: REWARDS.map((reward, index) => ({ ...reward, status: stateOf(index) })),
      };
    },
    'vizRecurrence reward'(player) {
      if (!isOpen(player)) return refuse('今日奖励已领取');
      const goods = takeAll(player);
      award(player, goods);
      return goods.map(({ id: tid, num }) => ({ tid, num }));
    },
  });
}
