// Medals for lifetime achievements. Certain numbers of medals bring a gift by mail.

import { dayOf } from '../clock.ts';
import { sendMail } from '../mail/box.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import { botInfo } from '../profile/info.ts';
import type { Module } from '../server.ts';

declare global {
  interface AccountSections {
    /** `day`: the last day with a login. `watched`: videos on that day. `tiers`: gifts already sent. */
    medals: {
      day: number;
      days: number;
      beansWon: number;
      videos: number;
      watched: number;
      yuan: number;
      tiers: number;
    };
  }
}

/** The counted achievements, in the order of the medals' kinds. */
type Deeds = readonly [
  days: number,
  games: number,
  bombs: number,
  beansWon: number,
  landlord: number,
  videos: number,
  yuan: number,
];
/** What the four medals of each kind require. */
const STEPS = [
  [3, 15, 60, 200],
  [20, 200, 1000, 5000],
  [10, 100, 500, 2000],
  [100_000, 5_000_000, 100_000_000, 2_000_000_000],
  [10, 100, 500, 2000],
  [5, 50, 200, 800],
  [1, 30, 200, 1000],
];

function deedsOf(player: Player): Deeds {
  const { days, beansWon, videos, yuan } = player.data('medals');
  const { bombs, landlord } = player.data('feats');
  return [days, player.data('career').games, bombs, beansWon, landlord, videos, yuan];
}

const GAMES_A_DAY = 12;
const BEANS_A_WIN = 1500;
/** Plausible numbers for a bot, based on its games. */
function deedsOfBot(player: Player, uid: number): Deeds {
  const info = botInfo(player, uid);
  if (!info) return [0, 0, 0, 0, 0, 0, 0];
  const { totalPlay } = info.userinfo;
  const { boom, win } = info.playinfo;
  return [Math.ceil(totalPlay / GAMES_A_DAY), totalPlay, boom, win * BEANS_A_WIN, Math.round(totalPlay / 3), 0, 0];
}

/** More videos a day don't count. */
const VIDEOS_A_DAY = 100;

const MORE_AT_SIGN_IN = 5;
/** `cards`: by their numbers in this message. `more`: a permanent bonus for the sign-in, in percent. */
const tier = (count: number, beans: number, cards: { type: number; count: number }, more: number) => ({
  count,
  showReInfo: [{ type: 1, count: beans }, cards, { type: MORE_AT_SIGN_IN, count: more }],
});
const TIERS = [
  tier(5, 200_000, { type: 4, count: 5 }, 5),
  tier(10, 1_000_000, { type: 3, count: 10 }, 10),
  tier(18, 5_000_000, { type: 2, count: 10 }, 20),
  tier(26, 20_000_000, { type: 2, count: 30 }, 30),
];
/** The bonus for the sign-in, in 1/10000. */
export const medalBonus = (player: Player): number =>
  100 * (TIERS[player.data('medals').tiers - 1]?.showReInfo.find(({ type }) => type === MORE_AT_SIGN_IN)?.count ?? 0);

const ITEMS: Readonly<Record<number, number>> = { 1: 50, 2: 52, 3: 53, 4: 51 };

const wonWith = (deeds: Deeds): number =>
  deeds.reduce((sum, count, kind) => sum + STEPS[kind]!.filter((step) => count >= step).length, 0);

function reward(player: Player): void {
  const medals = player.data('medals');
  const won = wonWith(deedsOf(player));
  for (const { count, showReInfo } of TIERS.slice(medals.tiers)) {
    if (won < count) return;
    medals.tiers++;
    const goods = showReInfo.flatMap(({ type, count: num = 0 }: { type: number; count?: number }) =>
      ITEMS[type] ? [{ id: ITEMS[type], num }] : [],
    );
    sendMail(player, { title: '勋章奖励', text: `恭喜您点亮了${count}个勋章！请收下这份奖励。`, goods, isHis: true });
  }
}

const medals: Module = (server) => {
  server.keep('medals', () => ({ day: 0, days: 0, beansWon: 0, videos: 0, watched: 0, yuan: 0, tiers: 0 }));

  const countDay = (player: Player): void => {
    const own = player.data('medals');
    const day = dayOf(server.clock.now());
    if (own.day === day) return;
    Object.assign(own, { day, days: own.days + 1, watched: 0 });
    reward(player);
  };
  server.onDay(countDay);
  server.happened.on('played', (player, { change }) => {
    player.data('medals').beansWon += Math.max(0, change);
    reward(player);
  });
  server.happened.on('paid', (player, { yuan }) => {
    player.data('medals').yuan += yuan;
    reward(player);
  });

  server.on('common', {
    C2S_MEDAL_INFO(player, { uid }) {
      const deeds = server.accounts.has(uid) ? deedsOf(server.player(uid)) : deedsOfBot(player, uid);
      const hInfo = deeds.map((count, index) => ({
        type: index + 1,
        showInfo: STEPS[index]!.map((step) => ({ state: count >= step ? 1 : 0, count: step })),
      }));
      return say('common', 'S2C_MEDAL_INFO', { hInfo, rInfo: TIERS });
    },
  });
  // The client reports every share (1) and every video (2).
  server.web.on({
    'vizTaskWx doTask'(player, [way]) {
      const own = player.data('medals');
      if (way === '2' && own.watched < VIDEOS_A_DAY) {
        own.watched++;
        own.videos++;
      }
      reward(player);
      return null;
    },
  });
};
export default medals;
