// The monthly sign-in: a gift for every day, make-ups for missed days, and boxes for many signed days.

import { calendarDay, dateNumber, type CalendarDay } from '#protocol/calendar.ts';
import type { MessageFields } from '#protocol/messages.ts';
import { rowsOf } from '../configs.ts';
import { award, spend, unpacked } from '../goods.ts';
import { BEANS } from '../items.ts';
import { sendRest } from '../mail/box.ts';
import { medalBonus } from '../medals/index.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import { Privilege, privilegeOf, rateOf } from '../privileges.ts';
import type { Module } from '../server.ts';
import { videoTimes } from './ofToday.ts';

declare global {
  interface AccountSections {
    /** `boxes`: the opened ones. `again`: the last day whose gift was doubled. `before`: the previous month. */
    checkIn: SignedMonth & { boxes: number[]; again: number; before?: SignedMonth };
  }
}

/** `month` as yyyymm, the signed days as yyyymmdd, and make-ups by video. */
interface SignedMonth {
  month: number;
  dates: number[];
  videos: number;
}

type Gift = readonly (readonly [item: number, count: number])[];
type Reply = MessageFields<'common', 'S2C_CHECK_IN'>;

enum Refused {
  signed = 1,
  notThisMonth = 4,
  noVideos = 5,
  tooDear = 6,
  noBox = 8,
  tooFewDays = 9,
  todayIsOpen = 10,
  claimed = 11,
}

const DAILY = 1;
const BOX = 2;
const giftsOf = (dtype: number) => rowsOf('cfg_checkIn').filter((row) => row.dtype === dtype);
const [rules] = rowsOf('cfg_miscellaneous');
const VIDEOS_A_MONTH = rules!.watchVideoExpiredCheckIn;
const PRICE = rules!.expiredCheckInBaseConsume;

const toReward = (gift: Gift) => gift.map(([id, cnt]) => ({ id, cnt }));
const toItems = (gift: Gift) => gift.map(([id, num]) => ({ id, num }));
const today = (player: Player): CalendarDay => calendarDay(player.server.clock.now());
const dateAt = (time: number): number => dateNumber(calendarDay(time));
const monthOf = (date: number): number => Math.floor(date / 100);

/** The record of the current month. Boxes of the last month that were not opened are sent by mail. */
function recordOf(player: Player): AccountSections['checkIn'] {
  const record = player.data('checkIn');
  const { year, month } = today(player);
  const number = year * 100 + month;
  if (record.month === number) return record;
  sendBoxes(player, dueBoxes(record));
  const { month: last, dates, videos } = record;
  return Object.assign(record, {
    month: number,
    dates: [],
    boxes: [],
    videos: 0,
    before: { month: last, dates, videos },
  });
}

function sendBoxes(player: Player, boxes: ReturnType<typeof giftsOf>): void {
  const goods = boxes.flatMap(({ reward }) => toItems(reward));
  sendRest(player, '签到奖励', '上个月的累计签到宝箱还没有领取', goods);
}

/** Boxes that can be opened now. */
const dueBoxes = ({ dates, boxes }: AccountSections['checkIn']) =>
  giftsOf(BOX).filter(({ day }) => dates.length >= day && !boxes.includes(day));

/** The gift depends on the weekday. Members get more beans. */
function dayGift(player: Player, date: number): Gift {
  const time = Date.UTC(Math.floor(date / 10_000), (Math.floor(date / 100) % 100) - 1, date % 100);
  const { weekday } = calendarDay(time);
  const gift = giftsOf(DAILY).find(({ day }) => day === weekday)!.reward;
  const more = privilegeOf(player, Privilege.SignIn) + medalBonus(player);
  return gift.map(([id, num]) => [id, id === BEANS ? num + rateOf(num, more) : num] as const);
}

function grant(player: Player, gift: Gift): Reply {
  const goods = unpacked(player, toItems(gift));
  award(player, goods);
  return { errCode: 0, reward: goods.map(({ id, num: cnt }) => ({ id, cnt })) };
}

function sign(player: Player, date: number, signed: SignedMonth = recordOf(player)): Reply {
  signed.dates.push(date);
  return grant(player, dayGift(player, date));
}

function signToday(player: Player): Reply {
  const date = dateNumber(today(player));
  return recordOf(player).dates.includes(date) ? { errCode: Refused.signed } : sign(player, date);
}

/**
 * The month in which a missed day can be made up, or why it can't. A video may have started in the last minutes of a month.
 */
function missed(player: Player, date: number, byVideo: boolean): SignedMonth | Refused {
  const record = recordOf(player);
  const times = byVideo ? videoTimes(player) : [player.server.clock.now()];
  const now = times.map(dateAt).find((one) => monthOf(one) === monthOf(date));
  const signed = [record, record.before].find((one) => one?.month === monthOf(date));
  if (!now || !signed || date % 100 < 1 || date >= now) return Refused.notThisMonth;
  return signed.dates.includes(date) ? Refused.signed : signed;
}

function makeUp(player: Player, date: number, byVideo: boolean): Reply {
  const signed = missed(player, date, byVideo);
  if (typeof signed === 'number') return { errCode: signed };
  if (byVideo) {
    if (signed.videos >= VIDEOS_A_MONTH) return { errCode: Refused.noVideos };
    signed.videos++;
  } else if (!spend(player, toItems(PRICE))) return { errCode: Refused.tooDear };
  const reply = sign(player, date, signed);
  if (signed !== recordOf(player))
    sendBoxes(
      player,
      giftsOf(BOX).filter(({ day }) => day === signed.dates.length),
    );
  return reply;
}

function claimAgain(player: Player): Reply {
  const record = recordOf(player);
  const date = videoTimes(player)
    .map(dateAt)
    .find((one) => record.dates.includes(one) || record.before?.dates.includes(one));
  if (!date) return { errCode: Refused.todayIsOpen };
  if (record.again === date) return { errCode: Refused.claimed };
  record.again = date;
  return grant(player, dayGift(player, date));
}

function openBox(player: Player, days: number): Reply {
  const record = recordOf(player);
  const box = giftsOf(BOX).find(({ day }) => day === days);
  if (!box) return { errCode: Refused.noBox };
  if (record.boxes.includes(days)) return { errCode: Refused.claimed };
  if (record.dates.length < days) return { errCode: Refused.tooFewDays };
  record.boxes.push(days);
  return grant(player, box.reward);
}

/** Whether today's gift or a box can be claimed. */
function isSignInDue(player: Player): boolean {
  const record = recordOf(player);
  return !record.dates.includes(dateNumber(today(player))) || dueBoxes(record).length > 0;
}

const RED_POINT = 12;

export const checkIn: Module = (server) => {
  server.keep('checkIn', () => ({ month: 0, dates: [], boxes: [], videos: 0, again: 0 }));

  server.redPoints.set(RED_POINT, isSignInDue);

  server.on('common', {
    C2S_VIZ_AND_MANAGE_CHECK_IN(player) {
      const { dates, boxes, videos, again } = recordOf(player);
      return say('common', 'S2C_VIZ_AND_MANAGE_CHECK_IN', {
        actInfo: giftsOf(BOX).map(({ day, reward }) => ({
          sumDay: day,
          getState: boxes.includes(day),
          reward: toReward(reward),
        })),
        dates,
        weekInfo: giftsOf(DAILY).map(({ reward }) => ({ reward: toReward(reward) })),
        supplementInfo: [VIDEOS_A_MONTH - videos, again === dateNumber(today(player)) ? 1 : 0],
        BaseConsume: toReward(PRICE),
      });
    },

    C2S_CHECK_IN(player, { operationType, checkInDate, checkActDay }) {
      const claims: Record<number, () => Reply> = {
        1: () => signToday(player),
        2: () => makeUp(player, checkInDate, true),
        3: () => makeUp(player, checkInDate, false),
        4: () => claimAgain(player),
        5: () => openBox(player, checkActDay),
      };
      return say('common', 'S2C_CHECK_IN', claims[operationType]?.() ?? { errCode: Refused.noBox });
    },
  });
};
