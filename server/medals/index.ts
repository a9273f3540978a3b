// Medals for what a player has done in all the time. So many of them bring a present by mail.
import type { MessageFields } from '../../client/protocol/messages.ts';
import { dayOf } from '../clock.ts';
import { sendMail } from '../mail/box.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';

declare global {
  interface AccountSections {
    /** `day`: the last one with a login; `tiers`: presents sent. */
    medals: {
      day: number;
      days: number;
      beansWon: number;
      videos: number;
      yuan: number;
      tiers: number;
    };
  }
}

type Tier = NonNullable<MessageFields<'common', 'S2C_MEDAL_INFO'>['rInfo']>[number];

/** What the kinds of medals count, and what each of their four takes. */
const KINDS: readonly { count: (player: Player) => number; steps: readonly number[] }[] = [
  { count: (player) => player.data('medals').days, steps: [3, 15, 60, 200] },
  { count: (player) => player.data('career').games, steps: [20, 200, 1000, 5000] },
  { count: (player) => player.data('feats').bombs, steps: [10, 100, 500, 2000] },
  { count: (player) => player.data('medals').beansWon, steps: [100_000, 5_000_000, 100_000_000, 2_000_000_000] },
  { count: (player) => player.data('feats').landlord, steps: [10, 100, 500, 2000] },
  { count: (player) => player.data('medals').videos, steps: [5, 50, 200, 800] },
  { count: (player) => player.data('medals').yuan, steps: [1, 30, 200, 1000] },
];

/** Beans and cards by the kinds of the wire; 5 would be more beans at every login. */
const TIERS = [
  { count: 5, showReInfo: [{ type: 1, count: 20_000 }, { type: 4, count: 5 }, { type: 5 }] },
  { count: 10, showReInfo: [{ type: 1, count: 100_000 }, { type: 3, count: 10 }, { type: 5 }] },
  { count: 18, showReInfo: [{ type: 1, count: 500_000 }, { type: 2, count: 10 }, { type: 5 }] },
  { count: 26, showReInfo: [{ type: 1, count: 2_000_000 }, { type: 2, count: 30 }, { type: 5 }] },
] satisfies Tier[];
const ITEMS: Readonly<Record<number, number>> = { 1: 1, 2: 52, 3: 53, 4: 51 };

const wonBy = (player: Player): number =>
  KINDS.reduce((sum, { count, steps }) => sum + steps.filter((step) => count(player) >= step).length, 0);

function reward(player: Player): void {
  const medals = player.data('medals');
  const won = wonBy(player);
  for (const { count, showReInfo } of TIERS.slice(medals.tiers)) {
    if (won < count) return;
    medals.tiers++;
    const goods = showReInfo.flatMap(({ type, count: num = 0 }: { type: number; count?: number }) =>
      ITEMS[type] ? [{ id: ITEMS[type], num }] : [],
    );
    sendMail(player, { title: '勋章奖励', text: `恭喜您点亮了${count}个勋章！请收下这份奖励。`, goods });
  }
}

const medals: Module = (server) => {
  server.keep('medals', () => ({ day: 0, days: 0, beansWon: 0, videos: 0, yuan: 0, tiers: 0 }));

  server.onEnter((player) => {
    const own = player.data('medals');
    const day = dayOf(server.clock.now());
    if (own.day === day) return;
    Object.assign(own, { day, days: own.days + 1 });
    reward(player);
  });
  server.happened.on('played', (player, { change }) => {
    player.data('medals').beansWon += Math.max(0, change);
    reward(player);
  });
  server.happened.on('paid', (player, yuan) => {
    player.data('medals').yuan += yuan;
    reward(player);
  });

  server.on('common', {
    C2S_MEDAL_INFO(player, { uid }) {
      const shown = server.accounts.has(uid) ? server.player(uid) : player;
      const hInfo = KINDS.map(({ count, steps }, index) => ({
        type: index + 1,
        showInfo: steps.map((step) => ({ state: count(shown) >= step ? 1 : 0, count: step })),
      }));
      return say('common', 'S2C_MEDAL_INFO', { hInfo, rInfo: TIERS });
    },
  });
  // The client tells of every share (1) and every video (2).
  server.web.on({
    'vizTaskWx doTask'(player, [way]) {
      if (way === '2') player.data('medals').videos++;
      return null;
    },
  });
};
export default medals;
