// Help for players who have too little money for any room.
import { dayOf } from '../clock.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import { give } from '../purse.ts';
import { ROOMS, findRoom, moneyOf, type Room } from '../rooms.ts';
import type { Module } from '../server.ts';

declare global {
  interface AccountSections {
    /** The aids taken on this day. */
    aid: { day: number; used: number };
  }
}

/** As long as no shop sells beans, nobody is left without. */
const SHOP_IS_OPEN = false;
const AIDS_A_DAY = 5;
/** An aid, in times the least money of the first level. */
const HELP = 10;

export const leastFor = (room: Room): number =>
  Math.min(...ROOMS.filter((other) => moneyOf(other) === moneyOf(room)).map((other) => other.min));

export const isBankrupt = (player: Player, room: Room): boolean => player.data('purse')[moneyOf(room)] < leastFor(room);

/** Fills the purse of a player who cannot enter any room. */
export function helpBack(player: Player, room: Room): void {
  if (SHOP_IS_OPEN || !isBankrupt(player, room)) return;
  const money = moneyOf(room);
  give(player, { [money]: leastFor(room) * HELP - player.data('purse')[money] });
}

function aidOf(player: Player): AccountSections['aid'] {
  const aid = player.data('aid');
  const day = dayOf(player.server.clock.now());
  if (aid.day !== day) Object.assign(aid, { day, used: 0 });
  return aid;
}

const [firstRoom] = ROOMS as [Room];

export const aid: Module = (server) => {
  server.keep('aid', () => ({ day: 0, used: 0 }));
  server.on('common', {
    C2S_SHOW_REWARD(player, { gameType }) {
      const left = AIDS_A_DAY - aidOf(player).used;
      const isBreak = isBankrupt(player, findRoom(gameType) ?? firstRoom);
      return say('common', 'S2C_SHOW_REWARD', {
        isBreak: isBreak ? 1 : 0,
        reward: [{ reward: firstRoom.min * HELP, rType: 1 }],
        breakInfo: { breakCount: left, giveCount: AIDS_A_DAY - left + 1, dayBreakCount: AIDS_A_DAY, rewardType: 1 },
      });
    },
    C2S_BANKRUPT_INFO(player) {
      const today = aidOf(player);
      const isDue = isBankrupt(player, firstRoom) && today.used < AIDS_A_DAY;
      const coin = isDue ? firstRoom.min * HELP : 0;
      if (isDue) {
        today.used++;
        give(player, { beans: coin });
      }
      const left = AIDS_A_DAY - today.used;
      return say('common', 'S2C_BANKRUPT_INFO', { errCode: isDue ? 0 : 1, used: today.used, left, coin });
    },
  });
};
