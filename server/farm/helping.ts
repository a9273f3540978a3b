// Help among friends: a farmer asks for goods, and one friend gives all of them and is rewarded at once. The farmer collects
// them later.

import type { MessageFields } from '#protocol/messages.ts';
import { HelpPush } from '#protocol/numbers.ts';
import { DAY_MS, isOver, MINUTE_MS, seconds, startOfDay, timeIn } from '../clock.ts';
import { ofToday } from '../daily/ofToday.ts';
import { countOf, hasRoom, spend } from '../goods.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import { Privilege, privilegeOf } from '../privileges.ts';
import { chanceOf, PEOPLE } from '../ranking/people.ts';
import type { Module } from '../server.ts';
import { Deed, done } from './deeds.ts';
import { giveReward, levelOf } from './experience.ts';
import { cardOf, friendsUids, otherPlayer } from './farmers.ts';
import { neighbourOf } from './neighbours.ts';
import { goodsIn, inReward, ITEMS, LEVELS, openedAt, RULES } from './tables.ts';

interface Wish {
  id: number;
  item: number;
  /** In milliseconds, like all times here. */
  time: number;
  /** The friend who gave the goods, and when. */
  by?: number;
  given?: number;
}

declare global {
  interface AccountSections {
    help: {
      wishes: Wish[];
      /** When the player can ask again. */
      next: number;
      day: number;
      /** Donations on `day`. */
      given: number;
      /** Neighbours' wishes that the player granted on `day`. */
      granted: number[];
    };
  }
}

type Family = 'manage_friend_cmd';
type Answer = MessageFields<Family, 'S2C_HELP_FRIEND_OPERATION'>;

const COUPON = 14_004;
/** Lower ids are those of neighbours' wishes. */
const FIRST_ID = 2 ** 30;
/** The share of the neighbours among the friends who ask for something each day. */
const WISHING_SHARE = 0.45;

enum Operation {
  Ask = 1,
  Give,
  Collect,
}

const helpOf = (player: Player): AccountSections['help'] => ofToday(player, 'help', { given: 0, granted: [] });

/** Whether friends can be asked for this item. */
const isHelpful = (item: number): boolean => (ITEMS.get(item)?.storageType ?? 0) > 0;
const goodsOf = ({ item }: Wish) => [{ id: item, num: ITEMS.get(item)!.resortNum }];
const isForgotten = ({ time, by }: Wish, now: number): boolean => by === undefined && time + DAY_MS <= now;

const record = (player: Player, uid: number, { id, item, time, given = 0 }: Wish) => ({
  id,
  itemId: item,
  cnt: ITEMS.get(item)!.resortNum,
  helpedUserInfo: cardOf(player.server, uid),
  helpedTime: seconds(time),
  beHelpedTime: seconds(given),
});

/** The neighbour's wish of today, for goods that are available at the player's level; undefined on days without one. */
function wishOfNeighbour(player: Player, uid: number): Wish | undefined {
  const neighbour = neighbourOf(uid, player.server.site);
  const { day, granted } = helpOf(player);
  if (!neighbour || chanceOf(uid, day, 1) > WISHING_SHARE) return undefined;
  const known = LEVELS.slice(0, levelOf(player)).flatMap(({ unlockitem }) => unlockitem as number[]);
  const items = known.filter(isHelpful);
  const item = items[Math.floor(chanceOf(uid, day, 2) * items.length)];
  const id = (day * PEOPLE + neighbour.index) % FIRST_ID;
  const time = startOfDay(day) + chanceOf(uid, day, 3) * (DAY_MS / 2);
  if (item === undefined || granted.includes(id) || time > player.server.clock.now()) return undefined;
  return { id, item, time };
}

const wishesOf = (player: Player, uid: number): Wish[] =>
  otherPlayer(player.server, uid)?.data('help').wishes ?? [wishOfNeighbour(player, uid)].filter((wish) => !!wish);

/** Finds a wish among those of all friends. */
function findWish(player: Player, id: number): { uid: number; wish: Wish } | undefined {
  for (const uid of friendsUids(player)) {
    const wish = wishesOf(player, uid).find((one) => one.id === id);
    if (wish) return { uid, wish };
  }
  return undefined;
}

/** The player's own wishes and those of friends, sorted: first goods that can be collected, then the latest. */
export function wishesFor(player: Player) {
  const now = player.server.clock.now();
  const own = player.data('help').wishes.map((wish) => ({ uid: player.uid, wish }));
  const friends = friendsUids(player).flatMap((uid) =>
    wishesOf(player, uid).flatMap((wish) => (wish.by === undefined ? [{ uid, wish }] : [])),
  );
  return [...own, ...friends]
    .filter(({ wish }) => !isForgotten(wish, now))
    .sort(({ wish: a }, { wish: b }) => Number(Boolean(b.by)) - Number(Boolean(a.by)) || b.time - a.time)
    .map(({ uid, wish }) => record(player, uid, wish));
}

/** Whether goods that the player asked for can be collected. */
export const hasGifts = (player: Player): boolean => player.data('help').wishes.some(({ by }) => by !== undefined);

const helpsADay = (player: Player): number => RULES.contributeTimes + privilegeOf(player, Privilege.Donations);

export function helpCounts(player: Player) {
  const { given, next } = helpOf(player);
  return { helpCnt: [given, helpsADay(player)], nextTimeSeekHelpTime: seconds(next) };
}

/** Error codes: 12 no such goods, 13 too early. */
function ask(player: Player, item: number): Answer {
  const help = helpOf(player);
  const now = player.server.clock.now();
  if (!isHelpful(item)) return { errCode: 12 };
  if (!isOver(player.server.clock, help.next)) return { errCode: 13 };
  const id = FIRST_ID + Math.floor(player.server.random() * (FIRST_ID - 1));
  const wish = { id, item, time: now };
  help.wishes = [...help.wishes.filter((one) => !isForgotten(one, now)), wish];
  help.next = timeIn(player.server.clock, RULES.resortCooltimes * MINUTE_MS);
  const seekHelpInfo = record(player, player.uid, wish);
  for (const uid of friendsUids(player))
    otherPlayer(player.server, uid)?.push('manage_friend_cmd', 'S2C_HELP_PUSH_MESSAGE', {
      messageType: HelpPush.Asked,
      helpInfo: seekHelpInfo,
    });
  player.server.after(patience(id), () => neighboursHelp(player));
  return { seekHelpCD: seconds(help.next), seekHelpInfo };
}

function grant(asker: Player, wish: Wish, by: number): void {
  Object.assign(wish, { by, given: asker.server.clock.now() });
  asker.push('manage_friend_cmd', 'S2C_HELP_PUSH_MESSAGE', {
    messageType: HelpPush.Given,
    helpInfo: record(asker, asker.uid, wish),
  });
}

/** How long neighbours leave a wish to the player's other friends. */
const patience = (id: number): number => (2 + 10 * chanceOf(id)) * MINUTE_MS;

/**
 * Lets neighbours among the friends grant wishes that nobody else has granted. They can give what farmers of the player's
 * level can have.
 */
export function neighboursHelp(player: Player): void {
  const now = player.server.clock.now();
  const helpers = friendsUids(player).filter((uid) => neighbourOf(uid, player.server.site));
  if (helpers.length === 0) return;
  const isOpen = openedAt(levelOf(player));
  for (const wish of player.data('help').wishes)
    if (wish.by === undefined && isOpen(wish.item) && !isForgotten(wish, now) && wish.time + patience(wish.id) <= now)
      grant(player, wish, helpers[wish.id % helpers.length]!);
}

/**
 * Error codes: 1 no such wish, 2 the player's own wish, 3 expired, 4 already granted by the player, 5 granted by another
 * friend, 6 goods short, 7 no room for the reward, 11 daily limit, 12 neither the goods nor a coupon.
 */
function give(player: Player, id: number, item: number): Answer {
  const help = helpOf(player);
  const now = player.server.clock.now();
  if (help.wishes.some((one) => one.id === id)) return { errCode: 2 };
  const found = findWish(player, id);
  if (!found) return { errCode: 1 };
  const { uid, wish } = found;
  if (wish.by !== undefined) return { errCode: wish.by === player.uid ? 4 : 5 };
  if (isForgotten(wish, now)) return { errCode: 3 };
  if (help.given >= helpsADay(player)) return { errCode: 11 };
  if (item !== wish.item && item !== COUPON) return { errCode: 12 };
  const price = item === COUPON ? [{ id: COUPON, num: 1 }] : goodsOf(wish);
  const thanks = goodsIn(ITEMS.get(wish.item)!.contributeReward);
  if (price.some((good) => countOf(player, good.id) < good.num)) return { errCode: 6 };
  if (!hasRoom(player, thanks)) return { errCode: 7 };
  spend(player, price);
  help.given++;
  const other = otherPlayer(player.server, uid);
  if (other) grant(other, wish, player.uid);
  else help.granted.push(id);
  giveReward(player, thanks);
  done(player, Deed.Donate);
  return { reward: inReward(thanks) };
}

/** Error codes: 1 no such wish, 2 expired, 7 warehouse full, 8 a friend's wish, 9 not granted yet. */
function collect(player: Player, id: number): Answer {
  const help = player.data('help');
  const wish = help.wishes.find((one) => one.id === id);
  if (!wish) return { errCode: findWish(player, id) ? 8 : 1 };
  if (isForgotten(wish, player.server.clock.now())) return { errCode: 2 };
  if (wish.by === undefined) return { errCode: 9 };
  if (!hasRoom(player, goodsOf(wish))) return { errCode: 7 };
  help.wishes = help.wishes.filter((one) => one !== wish);
  giveReward(player, goodsOf(wish));
  return { reward: inReward(goodsOf(wish)) };
}

export const helping: Module = (server) => {
  server.keep('help', () => ({ wishes: [], next: 0, day: 0, given: 0, granted: [] }));
  server.on('manage_friend_cmd', {
    C2S_HELP_FRIEND_OPERATION(player, { id, itemId, operationType }) {
      const work: Readonly<Record<number, () => Answer>> = {
        [Operation.Ask]: () => ask(player, itemId),
        [Operation.Give]: () => give(player, id, itemId),
        [Operation.Collect]: () => collect(player, id),
      };
      return say('manage_friend_cmd', 'S2C_HELP_FRIEND_OPERATION', work[operationType]?.() ?? { errCode: 1 });
    },
  });
};
