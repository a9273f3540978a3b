// Mails to all players. Each player gets one once, at the first login during its period.

import { dayOf } from '../clock.ts';
import { BEANS, COUNTER, LOOK, RENAME_CARD } from '../items.ts';
import type { Player } from '../player.ts';
import { seasonAt } from '../seasons/season.ts';
import { putMail, type Writing } from './box.ts';

interface Bulletin extends Writing {
  key: string;
}

const COUNTER_FOR_A_WEEK = 78;
const DOUBLE_SCORE = 82;

const WEEK = 7;
/** 1 January 1970 was a Thursday. The service is maintained on Wednesdays. */
const FIRST_WEDNESDAY = 6;

const WELCOME: Bulletin = {
  key: 'welcome',
  title: '欢迎来到豆豆村',
  text: '村长已经为您备好了见面礼：记牌器能帮您记住出过的牌，看底牌能在叫地主前先看一眼。在“礼包码兑换”里输入 DOUDOU666，还能再领一份礼物。祝您把把春天，豆豆满仓！',
  goods: [
    { id: BEANS, num: 20_000 },
    { id: COUNTER_FOR_A_WEEK, num: 1 },
    { id: LOOK, num: 3 },
    { id: RENAME_CARD, num: 1 },
  ],
};

function bulletins(now: number, usedCodes: readonly string[]): Bulletin[] {
  const codeFor = (code: string): string => (usedCodes.includes(code) ? '' : `用礼包码 ${code} 还能再领一份礼物，`);
  const season = seasonAt(now).number;
  const week = Math.floor((dayOf(now) - FIRST_WEDNESDAY) / WEEK);
  return [
    WELCOME,
    {
      key: `season ${season}`,
      title: `S${season}赛季开启`,
      text: `S${season}赛季已经开始，赢得经典场对局即可提升头衔。附上一张双倍头衔分加成卡，${codeFor('CUNKOU888')}祝您旗开得胜！`,
      goods: [{ id: DOUBLE_SCORE, num: 1 }],
    },
    {
      key: `maintenance ${week}`,
      title: '例行维护补偿',
      text: `本周的例行维护已经完成，感谢您的耐心等待。请收下我们准备的小礼物，${codeFor('XINNIAN2027')}祝您游戏愉快！`,
      goods: [
        { id: BEANS, num: 3000 },
        { id: COUNTER, num: 2 },
      ],
    },
  ];
}

/** Sent after a hand that the server had to break off. */
export const LOST_HAND: Writing = {
  title: '牌局异常补偿',
  text: '很抱歉，您刚才的牌局因服务器异常而中止，本局输赢不计。请收下这份补偿，祝您下一局好运！',
  goods: [
    { id: BEANS, num: 2000 },
    { id: COUNTER, num: 1 },
  ],
};

export function deliver(player: Player): void {
  const mail = player.data('mail');
  const isNew = mail.got.length === 0;
  const present = bulletins(player.server.clock.now(), player.data('giftCodes').used);
  for (const { key, ...writing } of present) {
    if (mail.got.includes(key)) continue;
    // New players get only the welcome, no compensation for maintenance.
    if (!isNew || key === WELCOME.key) putMail(player, writing);
  }
  mail.got = present.map(({ key }) => key);
}
