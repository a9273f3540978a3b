// The offers on the result screen: money for a video, a saved win streak, lost title score. Each is granted once, until the
// next hand is dealt; the prizes of a new title stay until the end of that hand. When the result is repeated, it offers what
// is left.

import { GamePattern, patternOf } from '#protocol/cards.ts';
import type { MessageFields } from '#protocol/messages.ts';
import { HandReward } from '#protocol/numbers.ts';
import { dayOf } from '../clock.ts';
import { beansForVideo } from '../daily/rescue.ts';
import { endOf } from '../effects.ts';
import { offersWheel } from '../extras/beanWheel.ts';
import { award, countOf, spend } from '../goods.ts';
import { COUNTER, LOOK, STREAK_CARD, SUPER_DOUBLE } from '../items.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import { SCORE_CARD } from '../props.ts';
import { give } from '../purse.ts';
import type { Module } from '../server.ts';
import type { Grade } from './grades.ts';
import { givePrizes } from './prizes.ts';
import type { Standing } from './titles.ts';

/** Rewards of the result screen's button, by their numbers in messages. */
const Reward = { counter: 1, noLoss: 2, firstLook: 3, doubled: 4, full: 5 } as const;
/** The lost beans several times over, for sharing to a group. */
const NO_LOSS_SHARED = 7;
type Reward = (typeof Reward)[keyof typeof Reward];

interface Offer {
  gameType?: number;
  /** Beans won or, if negative, lost. */
  change?: number;
  /** 0: none, or already taken. */
  reward: Reward | 0;
  /** The reward in beans. */
  amount: number;
  /** A heavy loss: getting it back is offered at once, and a share may multiply it. */
  isHeavy: boolean;
  /** The player has too little left for the room, so the offer is shown before the result. */
  isUrgent: boolean;
  /** Lost beans that can be bought back with a pack for yuan; 0 for none. */
  pack?: number;
  /** The lost beans were returned. A free draw takes the place of that offer. */
  isBack?: boolean;
  /** The title before the loss; null once it was returned. */
  title: Standing | null;
  /** The loss already counts for the daily limit, which covers both its beans and its title score. */
  isCounted?: boolean;
  grade: Grade | null;
  /** Getting back the lost star is offered before the result. */
  isStarOffered?: boolean;
  /** A new title whose prizes can be claimed a second time; 0 for none. */
  prize: number;
  /** The highest title before it. Undefined: the one right below. */
  best?: number;
  /** The win streak before the loss. */
  streak: number;
  /** A card has saved the streak. */
  isStreakKept?: boolean;
  /** A score card was active when the hand was dealt. */
  hadScoreCard: boolean;
  /** The prop of a free draw; 0 or undefined for none. */
  draw?: number;
}

declare global {
  interface AccountSections {
    /** The offers of the last result. */
    offer: Offer;
    /** What is left of the daily limits. `cards` is missing in older accounts. */
    dayOffers: { day: number; freeLooks: number; money: number; stars: number; shares: number; cards?: number };
    /** How often the current win streak was saved. */
    savedStreak: { times: number };
  }
}

/** Items sold at the table. */
const SOLD_AT_THE_TABLE = [COUNTER, SUPER_DOUBLE, LOOK, 100];
/** Free cards for saving a streak, granted each day. They are used before bought ones. */
const FREE_STREAK_CARDS = 3;
const FREE_LOOKS_PER_DAY = 3;
/** How often a day a loss can be returned or a win doubled. */
const MONEY_OFFERS_PER_DAY = 2;
/** The most beans added by doubling a win. */
const MAX_DOUBLED = 2_000_000;
/** The most beans that are returned. Anti-cheat: two accounts could otherwise make a profit by losing to each other. */
const MAX_RETURNED = 10_000_000;
const back = (lost: number): number => Math.min(lost, MAX_RETURNED);
/** How often a day getting back a lost star is offered before the result. */
const STAR_OFFERS_PER_DAY = 3;
const MAX_SAVED_STREAKS = 3;
/** From this share of the player's beans on, a loss is heavy. */
const HEAVY_LOSS_SHARE = 0.3;
/** A share returns more than was lost, once a day and only for small losses, so that losing doesn't pay. */
const SHARE_FACTOR = 2;
const SHARES_PER_DAY = 1;
const MAX_SHARED_LOSS = 100_000;
const VIDEO = 1;
const SHARE = 2;
const BEANS = 1;

/** The free draw after every few classic hands. Its props have numbers of their own in messages. */
const LUCKY_DRAW = 6;
const HANDS_TO_DRAW = 5;
const DRAWS: Readonly<Record<number, number>> = { 2: COUNTER, 5: 52, 6: LOOK };

function drawOf(player: Player): number {
  const { games } = player.data('career');
  const kinds = Object.keys(DRAWS);
  return games % HANDS_TO_DRAW === 0 ? Number(kinds[(games / HANDS_TO_DRAW) % kinds.length]) : 0;
}

const nothing = (): Offer => ({
  gameType: 0,
  change: 0,
  reward: 0,
  amount: 0,
  isHeavy: false,
  isUrgent: false,
  pack: 0,
  isBack: false,
  title: null,
  isCounted: false,
  grade: null,
  isStarOffered: false,
  prize: 0,
  streak: 0,
  isStreakKept: false,
  hadScoreCard: false,
  draw: 0,
});

export function dayOffers(player: Player): AccountSections['dayOffers'] {
  const offers = player.data('dayOffers');
  const day = dayOf(player.server.clock.now());
  if (offers.day === day) return offers;
  // A player without an earlier day has no free cards left, only bought ones.
  const left = offers.day === 0 ? 0 : (offers.cards ?? FREE_STREAK_CARDS);
  const unused = Math.min(left, countOf(player, STREAK_CARD));
  award(player, [{ id: STREAK_CARD, num: FREE_STREAK_CARDS - unused }]);
  const fresh = {
    freeLooks: FREE_LOOKS_PER_DAY,
    money: MONEY_OFFERS_PER_DAY,
    stars: STAR_OFFERS_PER_DAY,
    shares: SHARES_PER_DAY,
    cards: FREE_STREAK_CARDS,
  };
  return Object.assign(offers, { day, ...fresh });
}

/** Free looks left today. It must not change anything, as the login calls it, too. */
function freeLooks(player: Player): number {
  const offers = player.data('dayOffers');
  return offers.day === dayOf(player.server.clock.now()) ? offers.freeLooks : FREE_LOOKS_PER_DAY;
}

interface Outcome {
  gameType: number;
  /** Beans won or lost. */
  change: number;
  /** What the losers could not pay. */
  missing: number;
  /** The win streak before the hand. */
  streak: number;
}

/** Decides what this result offers. After a win it is the more valuable of two rewards. */
export function makeOffer(player: Player, { gameType, change, missing, streak }: Outcome): void {
  const pattern = patternOf(gameType);
  Object.assign(player.data('offer'), nothing(), { gameType, change });
  if (pattern === GamePattern.BLOOD) return;
  const { money, freeLooks } = dayOffers(player);
  const other = freeLooks > 0 ? Reward.firstLook : Reward.counter;
  const ofWin = missing > change ? Reward.full : Reward.doubled;
  const reward = money > 0 && change !== 0 ? (change > 0 ? ofWin : Reward.noLoss) : other;
  const isHeavy = reward === Reward.noLoss && -change >= (player.data('purse').beans - change) * HEAVY_LOSS_SHARE;
  const sum = reward === Reward.full ? missing : change;
  const amount = sum < 0 ? back(-sum) : Math.min(sum, MAX_DOUBLED);
  const prop = pattern === GamePattern.CLASSIC ? drawOf(player) : 0;
  Object.assign(player.data('offer'), { reward, amount, isHeavy, streak, draw: prop });
}

/**
 * Moves the offer for the lost beans in front of the result screen, where a pack for yuan is offered, too. False if there is
 * no such offer.
 */
export function askBeforeResult(player: Player): boolean {
  const offer = player.data('offer');
  offer.isUrgent = offer.reward === Reward.noLoss;
  return offer.isUrgent;
}

/** Offers a pack for yuan that returns more than the lost beans. */
export const offerPack = (player: Player, lost: number): void => void (player.data('offer').pack = lost);

/**
 * Ends the offers for a loss after the pack was bought, and returns the title score as well. The result screen may be open
 * on another page than the one that paid.
 */
export function endLoss(player: Player, lost: number): void {
  const offer = player.data('offer');
  const isReward = offer.reward === Reward.noLoss && offer.amount === back(lost);
  if (!isReward && offer.pack !== lost) return;
  Object.assign(offer, { pack: 0, isBack: true });
  if (isReward) {
    offer.reward = 0;
    returnTitle(player);
  }
  tellOffers(player);
}

/** Offers the lost title score together with the lost beans. False if those are not offered. */
export function offerTitle(player: Player, { level, imprint, score }: Standing): boolean {
  const offer = player.data('offer');
  if (offer.reward !== Reward.noLoss) return false;
  offer.title = { level, imprint, score };
  return true;
}

/** How often the streak that has just ended can still be saved. */
function savesLeft(player: Player): number {
  return player.data('offer').streak > 0 ? MAX_SAVED_STREAKS - player.data('savedStreak').times : 0;
}

/** Offers a lost star together with the lost beans and, a few times a day, also before the result. */
export function offerStar(player: Player, grade: Grade): void {
  const left = dayOffers(player);
  Object.assign(player.data('offer'), { grade, isStarOffered: left.stars > 0 });
  left.stars = Math.max(0, left.stars - 1);
}

const timesForShare = (player: Player): number => {
  const { isHeavy, amount } = player.data('offer');
  return isHeavy && amount <= MAX_SHARED_LOSS && dayOffers(player).shares > 0 ? SHARE_FACTOR : 1;
};

/**
 * Sends the remaining offers, except for the title: before the message that ends the hand, and when one of them has ended
 * otherwise.
 */
export function tellOffers(player: Player): void {
  const { gameType, change, reward, amount, isHeavy, isUrgent, ...offer } = player.data('offer');
  const isLoss = reward === Reward.noLoss;
  const isAsked = isUrgent && isLoss;
  const times = timesForShare(player);
  const bonus = { type: isAsked ? 0 : Reward.noLoss, getType: VIDEO, mReward: times > 1 ? times : 0 };
  player.push('common', 'S2C_END_GAME_REWARD', {
    ...(isHeavy && isLoss && { ...bonus, rewardInfo: [{ type: BEANS, minReward: amount, maxReward: amount }] }),
    // Without `isShowOffset` this tells the client that the lost beans were returned.
    ...(offer.isBack && { type: Reward.noLoss }),
    ...(offer.draw && { isOleShow: 2, luckyInfo: [{ type: offer.draw, minReward: 1, maxReward: 1 }] }),
    gameType,
    changeCoin: change,
    rewardTipsNum: amount,
    triRech: isAsked ? 1 : 0,
    isShowOffset: isLoss ? 1 : 0,
    dayOffsetCount: dayOffers(player).money,
    isShowWinLottery: offersWheel(player) ? 1 : 0,
    starCount: offer.grade && offer.isStarOffered ? 1 : 0,
  });
  player.push('common', 'S2C_END_COMMON_INFO', { fsDayCount: freeLooks(player) });
  player.push('common', 'S2C_KEEP_WIN_INFO', { count: savesLeft(player) });
  if (offer.pack) player.push('common', 'S2C_RECHARGE_PUSH', { changeMoney: offer.pack });
}

/** The offers in the message that ends the hand. Once a reward is taken, the button offers a look at the bottom cards. */
export function offerOnResult(player: Player): { propType: number; connWin: number; isKeepWin: number } {
  const { gameType = 0, reward, isStreakKept } = player.data('offer');
  const taken = patternOf(gameType) === GamePattern.BLOOD ? 0 : Reward.firstLook;
  return {
    propType: reward || taken,
    connWin: player.data('title').streak,
    isKeepWin: isStreakKept ? 1 : 0,
  };
}

/**
 * Ends the offers when new cards are dealt. Only the prizes of a new title stay, as a dialog shows them after the next hand.
 */
export function endOffers(player: Player): void {
  const offer = player.data('offer');
  const { prize, best } = offer;
  Object.assign(offer, nothing(), { prize, best, hadScoreCard: endOf(player, SCORE_CARD) > 0 });
}

/** Whether a score card expired during the hand. The result then offers another one. */
export const scoreCardEnded = (player: Player): boolean =>
  player.data('offer').hadScoreCard && endOf(player, SCORE_CARD) === 0;

function countOffer(player: Player): void {
  const offer = player.data('offer');
  if (!offer.isCounted) dayOffers(player).money--;
  offer.isCounted = true;
}

/** Grants the reward and returns its amount; 0 if it is not available. */
function grant(player: Player, type: number, isShared = false): number {
  const offer = player.data('offer');
  const left = dayOffers(player);
  const times = isShared ? timesForShare(player) : 1;
  const amount = offer.amount * times;
  if (type === Reward.firstLook) {
    if (left.freeLooks === 0) return 0;
    left.freeLooks--;
    award(player, [{ id: LOOK, num: 1 }]);
  } else if (type === 0 || type !== offer.reward) return 0;
  else if (type === Reward.counter) award(player, [{ id: COUNTER, num: 1 }]);
  else {
    countOffer(player);
    if (times > 1) left.shares--;
    give(player, { beans: amount });
  }
  const count = type === Reward.counter || type === Reward.firstLook ? 1 : amount;
  if (offer.grade) Object.assign(player.data('career'), offer.grade);
  Object.assign(offer, { reward: 0, grade: null });
  if (type === Reward.noLoss) offer.pack = 0;
  return count;
}

/** Returns the title score that was lost with the beans. False if there is none. */
function returnTitle(player: Player): boolean {
  const offer = player.data('offer');
  if (!offer.title) return false;
  Object.assign(player.data('title'), offer.title);
  offer.title = null;
  // The season has ended since the hand. The client first shows its own state, then the current title.
  if (player.data('season').idle) {
    const { server } = player;
    server.after(0, () => server.tellGreetings(player, ['common S2C_DEFER_INFO']));
  }
  return true;
}

/** Grants the free draw's prop and returns its number in messages. */
function draw(player: Player): { count: number; rewardType: number } {
  const offer = player.data('offer');
  const rewardType = offer.draw ?? 0;
  if (rewardType > 0) award(player, [{ id: DRAWS[rewardType]!, num: 1 }]);
  offer.draw = 0;
  return { count: rewardType > 0 ? 1 : 0, rewardType };
}

/** Restores the win streak that the lost hand had ended. */
function saveStreak(player: Player): void {
  const offer = player.data('offer');
  player.data('title').streak = offer.streak;
  offer.streak = 0;
  player.server.happened.tell('streakSaved', player, null);
}

/** Returns the lost star and the streak. The result then offers a look at the bottom cards instead of the lost beans. */
function keepGrade(player: Player, grade: Grade): MessageFields<'common', 'S2C_ADD_REWARD'> {
  const offer = player.data('offer');
  const title = player.data('title');
  Object.assign(player.data('career'), grade);
  if (offer.streak > 0) saveStreak(player);
  Object.assign(offer, { reward: 0, grade: null });
  player.push('common', 'S2C_KEEP_WIN_INFO', { count: 0 });
  return { ...grade, winCnt: title.streak, reward: [{ type: HandReward.LostStar, reward: 1 }] };
}

function keepStreak(player: Player): MessageFields<'common', 'S2C_KEEP_WIN'> {
  const offer = player.data('offer');
  const title = player.data('title');
  const left = dayOffers(player);
  if (countOf(player, STREAK_CARD) === 0) return { errCode: 1, connWin: title.streak };
  if (savesLeft(player) <= 0) return { errCode: 2, connWin: title.streak };
  spend(player, [{ id: STREAK_CARD, num: 1 }]);
  left.cards = Math.max(0, (left.cards ?? FREE_STREAK_CARDS) - 1);
  player.data('savedStreak').times++;
  saveStreak(player);
  offer.isStreakKept = true;
  return { errCode: 0, connWin: title.streak };
}

export const offers: Module = (server) => {
  server.keep('offer', nothing);
  server.keep('dayOffers', () => ({ day: 0, freeLooks: 0, money: 0, stars: 0, shares: 0 }));
  server.keep('savedStreak', () => ({ times: 0 }));

  server.greet('common', 'S2C_END_COMMON_INFO', (player) => ({ fsDayCount: freeLooks(player) }));

  server.on('common', {
    C2S_GET_PROP(player, { type }) {
      if (type === LUCKY_DRAW) return say('common', 'S2C_GET_PROP', { type, ...draw(player) });
      const count = type === NO_LOSS_SHARED ? grant(player, Reward.noLoss, true) : grant(player, type);
      return say('common', 'S2C_GET_PROP', { type, count });
    },
    C2S_ADD_REWARD(player, { type, isVideo }) {
      const offer = player.data('offer');
      if (type === HandReward.LostTitle && returnTitle(player)) {
        countOffer(player);
        return say('common', 'S2C_ADD_REWARD', { type });
      }
      if (type === HandReward.TitlePrizes && offer.prize > 0) {
        const prizes = givePrizes(player, offer.best ?? offer.prize - 1, offer.prize);
        offer.prize = 0;
        const reward = prizes.map((prize) => ({ type: prize.type, reward: prize.count }));
        return say('common', 'S2C_ADD_REWARD', { type, reward });
      }
      if (type === HandReward.LostStar && offer.grade && offer.isStarOffered) {
        return say('common', 'S2C_ADD_REWARD', { type, ...keepGrade(player, offer.grade) });
      }
      const isLoss = type === HandReward.LostBeans || type === HandReward.LostBeansAndTitle;
      const returned = isLoss ? grant(player, Reward.noLoss, isVideo === SHARE) : 0;
      if (returned > 0) offer.isBack = true;
      const beans = type === HandReward.Beans ? beansForVideo(player) : returned;
      if (beans === 0) return say('common', 'S2C_ADD_REWARD', { type, code: 1 });
      const isWithTitle = isLoss && returnTitle(player);
      const reward = [{ type: BEANS, reward: beans }];
      const loss = isWithTitle ? HandReward.LostBeansAndTitle : HandReward.LostBeans;
      return say('common', 'S2C_ADD_REWARD', { type: isLoss ? loss : type, reward });
    },
    C2S_KEEP_WIN: (player) => say('common', 'S2C_KEEP_WIN', keepStreak(player)),
  });
  server.on('exchange', {
    C2S_ROOM_CANBUY_PROP_INFO: () => say('exchange', 'S2C_ROOM_CANBUY_PROP_INFO', { cList: SOLD_AT_THE_TABLE }),
  });
};
