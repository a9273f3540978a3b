// Bankruptcy aid: help for players with too little money for any room.

import type { MessageFields } from '#protocol/messages.ts';
import { ofToday } from '../daily/ofToday.ts';
import { videosForBeans } from '../daily/rescue.ts';
import { say } from '../messages.ts';
import { Perk, withBonus } from '../noble/index.ts';
import type { Player } from '../player.ts';
import { give } from '../purse.ts';
import { ROOMS, findRoom, moneyOf, quickRooms, type Room } from '../rooms.ts';
import type { Module } from '../server.ts';

declare global {
  interface AccountSections {
    /** Aids on this day, and how many of them a video has doubled. */
    aid: { day: number; used: number; videos?: number };
  }
}

const AIDS_A_DAY = 5;
/** The aid in multiples of the first room's minimum. Nobles get more. */
const AID_FACTOR = 10;
/** Multiplier for watching a video, and its daily limit. */
const VIDEO_BONUS = { times: 2, aDay: 2 } as const;

export const leastFor = (room: Room): number =>
  Math.min(...ROOMS.filter((other) => moneyOf(other) === moneyOf(room)).map((other) => other.min));

/** Beans in the safe box count as well. */
export function isBankrupt(player: Player, room: Room): boolean {
  const money = moneyOf(room);
  const apart = money === 'beans' ? player.data('safeBox').beans : 0;
  return player.data('purse')[money] + apart < leastFor(room);
}

const aidOf = (player: Player): AccountSections['aid'] => ofToday(player, 'aid', { used: 0, videos: 0 });

const videosLeft = (player: Player): number => VIDEO_BONUS.aDay - (aidOf(player).videos ?? 0);

const [firstRoom] = ROOMS as [Room];
const AID_BEANS = firstRoom.min * AID_FACTOR;
const helpFor = (player: Player): number => withBonus(player, Perk.aid, AID_BEANS);

/** Tells the client that no videos are left; 0 would mean that there is no limit. */
const NONE_LEFT = -1;
/** The client's offers in this order: a pack of beans, a membership, the shop. */
const OFFERS = [31, 28, 30];
enum Code {
  anotherRoom,
  noRoom,
  safeBox,
}
/** How the aid can be claimed: only plainly, or also doubled for a video. */
const Claim = { plainly: 1, both: 3 } as const;

/**
 * The options of a player who can't enter a room. Blood coins are bought with beans, so in their rooms a lack of beans
 * counts.
 */
function waysBack(player: Player, wanted: Room): MessageFields<'common', 'S2C_SHOW_REWARD'> {
  const room = moneyOf(wanted) === 'beans' ? wanted : firstRoom;
  const left = AIDS_A_DAY - aidOf(player).used;
  const videos = videosLeft(player);
  const isBroke = isBankrupt(player, room);
  const { beans } = player.data('safeBox');
  // Whether taking beans out of the safe box helps: for this room, or at least for a cheaper one.
  const savingsHelp = beans >= room.min || player.data('purse').beans < leastFor(room);
  return {
    code: isBroke ? Code.noRoom : savingsHelp ? Code.safeBox : Code.anotherRoom,
    count: videosForBeans(player) || NONE_LEFT,
    safeBoxCoin: beans,
    isBreak: isBroke ? 1 : 0,
    reward: [{ reward: AID_BEANS, rType: VIDEO_BONUS.times }],
    breakInfo: {
      breakCount: left,
      giveCount: AIDS_A_DAY - left + 1,
      dayBreakCount: AIDS_A_DAY,
      watchVoidCount: videos,
      rewardType: videos > 0 ? Claim.both : Claim.plainly,
    },
    popInfoList: OFFERS.map((id) => ({ id })),
  };
}

/**
 * Shows the options to a player who was refused for lack of money. The client then asks for the quick start room, so that is
 * sent first.
 */
export function offerHelp(player: Player, room: Room): void {
  player.push('common', 'S2C_QUICK_ALL_INFO', quickRooms(player));
  player.push('common', 'S2C_SHOW_REWARD', { ...waysBack(player, room), isPlayLimitCnt: 1 });
}

export const aid: Module = (server) => {
  server.keep('aid', () => ({ day: 0, used: 0 }));
  server.on('common', {
    C2S_SHOW_REWARD: (player, { gameType }) =>
      say('common', 'S2C_SHOW_REWARD', waysBack(player, findRoom(gameType) ?? firstRoom)),
    C2S_BANKRUPT_INFO(player, { multiple }) {
      const today = aidOf(player);
      const isDue = isBankrupt(player, firstRoom) && today.used < AIDS_A_DAY;
      const isRaised = multiple === VIDEO_BONUS.times && videosLeft(player) > 0;
      const coin = isDue ? helpFor(player) * (isRaised ? VIDEO_BONUS.times : 1) : 0;
      if (isDue) {
        today.used++;
        if (isRaised) today.videos = (today.videos ?? 0) + 1;
        give(player, { beans: coin });
        player.push('common', 'S2C_QUICK_ALL_INFO', quickRooms(player));
      }
      const left = AIDS_A_DAY - today.used;
      return say('common', 'S2C_BANKRUPT_INFO', { errCode: isDue ? 0 : 1, used: today.used, left, coin });
    },
  });
};
