// The win-bean jars: bought one at a time, filled by a win streak within ten minutes, and emptied at any time after the start.

import type { MessageFields } from '#protocol/messages.ts';
import { beansFor } from '../calls/shop.ts';
import { dayOf } from '../clock.ts';
import { award } from '../goods.ts';
import { BEANS } from '../items.ts';
import { sendRest } from '../mail/box.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { GameServer } from '../server.ts';
import { refuse } from '../web.ts';

declare global {
  interface AccountSections {
    /**
     * `level`: the jar that was bought, 0 for none. `end`: in milliseconds, 0 before the start. `cut`: when it would have
     * ended, had the last hand not been lost.
     */
    beanJar: { level: number; end: number; wins: number; day: number; bought: number; cut?: number };
  }
}

const FIRST_SALE = 4201;
const CHALLENGE_MS = 10 * 60 * 1000;
const JARS_PER_DAY = 2;
const REFUSED = 1;
const RED_POINT = 8;
const NOT_BOUGHT = -1;

/** A jar starts with the beans that the shop sells for its price. Each win in a row adds a share of that. */
const JARS = [
  { level: 1, name: '铜质赢豆罐', price: 6 },
  { level: 2, name: '银质赢豆罐', price: 30 },
  { level: 3, name: '金质赢豆罐', price: 98 },
];
const GROWTH = 0.25;
const MAX_WINS = 6;

const beansOf = (level: number, wins: number): number =>
  Math.round(beansFor(JARS[level - 1]!.price) * (1 + GROWTH * Math.min(wins, MAX_WINS)));

const secondsLeft = (player: Player): number =>
  Math.max(0, Math.ceil((player.data('beanJar').end - player.server.clock.now()) / 1000));

function info(player: Player): MessageFields<'dayActivity', 'S2C_YJG_HOME_INFO'> {
  const own = player.data('beanJar');
  return {
    plist: JARS.map(({ level, price }) => {
      const isOwn = own.level === level;
      return {
        level,
        isOpen: !isOwn ? NOT_BOUGHT : own.end > 0 ? 1 : 0,
        leftTime: isOwn ? secondsLeft(player) : 0,
        nowVal: isOwn ? own.wins : 0,
        list: [{ id: BEANS, cnt: beansOf(level, isOwn ? own.wins : 0) }],
        id: FIRST_SALE + level - 1,
        price,
      };
    }),
  };
}

const tell = (player: Player): void => player.push('dayActivity', 'S2C_YJG_HOME_INFO', info(player));

/** Lights the red point if the jar can be emptied. */
function light(player: Player): void {
  if (player.data('beanJar').end > 0 && secondsLeft(player) === 0) {
    player.push('dayActivity', 'S2C_ACTIV_REDDOT_TIP', { tipID: RED_POINT });
  }
}

function boughtToday(player: Player): number {
  const { day, bought } = player.data('beanJar');
  return day === dayOf(player.server.clock.now()) ? bought : 0;
}

/** Sends the beans of a jar by mail, as the gift for returning players replaces the button that opens the jar. */
export function sendJar(player: Player): void {
  const jar = player.data('beanJar');
  if (jar.level === 0) return;
  const { name } = JARS[jar.level - 1]!;
  const num = beansOf(jar.level, jar.wins);
  Object.assign(jar, { level: 0, end: 0, wins: 0, cut: 0 });
  sendRest(player, name, `您的${name}里还有游戏豆没有取出`, [{ id: BEANS, num }]);
}

export function openBeanJars(server: GameServer): void {
  server.keep('beanJar', () => ({ level: 0, end: 0, wins: 0, day: 0, bought: 0 }));
  for (const { level, name, price } of JARS) {
    server.catalogue.add(FIRST_SALE + level - 1, {
      name,
      price,
      refusal(player) {
        if (player.data('beanJar').level > 0) return refuse('请挑战结束后，再尝试购买');
        return boughtToday(player) >= JARS_PER_DAY ? refuse('今日购买次数已用完') : undefined;
      },
      deliver(player) {
        const bought = boughtToday(player) + 1;
        Object.assign(player.data('beanJar'), { level, end: 0, wins: 0, day: dayOf(server.clock.now()), bought });
      },
    });
  }

  server.happened.on('played', (player, { wins }) => {
    const jar = player.data('beanJar');
    if (jar.cut) jar.cut = 0;
    if (secondsLeft(player) === 0) return;
    if (wins) {
      jar.wins++;
      return;
    }
    Object.assign(jar, { cut: jar.end, end: server.clock.now() });
    tell(player);
    light(player);
  });
  // A saved win streak continues the jar's challenge for the rest of the ten minutes.
  server.happened.on('streakSaved', (player) => {
    const jar = player.data('beanJar');
    if (!jar.cut) return;
    Object.assign(jar, { end: jar.cut, cut: 0 });
    tell(player);
  });
  server.onEnter(light);

  server.on('dayActivity', {
    C2S_YJG_HOME_INFO: (player) => say('dayActivity', 'S2C_YJG_HOME_INFO', info(player)),
    C2C_YJG_OPEN_CHALLENGE(player, { id }) {
      const jar = player.data('beanJar');
      if (jar.level === 0 || jar.level !== id || jar.end > 0) {
        return say('dayActivity', 'S2C_YJG_OPEN_CHALLENGE', { errCode: REFUSED });
      }
      jar.end = server.clock.now() + CHALLENGE_MS;
      server.after(CHALLENGE_MS, () => light(player));
      tell(player);
      return say('dayActivity', 'S2C_YJG_OPEN_CHALLENGE', {});
    },
    C2C_YJG_OPEN_REWARD(player, { id }) {
      const jar = player.data('beanJar');
      if (jar.level === 0 || jar.level !== id || jar.end === 0) {
        return say('dayActivity', 'S2C_YJG_OPEN_REWARD', { errCode: REFUSED });
      }
      const cnt = beansOf(jar.level, jar.wins);
      Object.assign(jar, { level: 0, end: 0, wins: 0, cut: 0 });
      award(player, [{ id: BEANS, num: cnt }]);
      tell(player);
      return say('dayActivity', 'S2C_YJG_OPEN_REWARD', { reward: [{ id: BEANS, cnt }] });
    },
  });
}
