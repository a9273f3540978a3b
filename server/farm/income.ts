// Beans that the farm earns by itself.
import { award, onWire } from '../goods.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { seconds } from './home.ts';
import { levelOf } from './role.ts';
import { LEVELS } from './tables.ts';

declare global {
  interface AccountSections {
    /** `since`: when it was collected last, in milliseconds; 0 never. */
    income: { since: number };
  }
}

const BEANS = 50;
const HOUR = 3600;

function waiting(player: Player) {
  const income = player.data('income');
  const now = player.server.clock.now();
  if (income.since === 0) income.since = now;
  const { minprofit: rate = 0, upTime = 1 } = LEVELS[levelOf(player) - 1] ?? {};
  const full = upTime * HOUR;
  const run = Math.min(full, seconds(now - income.since));
  return { run, full, rate, beans: Math.floor((run / 60) * rate) };
}

export const income: Module = (server) => {
  server.keep('income', () => ({ since: 0 }));

  server.on('manage_hall_cmd', {
    C2S_MANOR_HARVEST_INFO(player) {
      const { run, full, rate, beans } = waiting(player);
      return say('manage_hall_cmd', 'S2C_MANOR_HARVEST_INFO', {
        timeInfo: [run, full],
        newVal: beans,
        baseBeanVal: rate,
      });
    },

    C2S_GET_MANOR_HARVEST(player, { getType }) {
      const { beans } = waiting(player);
      if (beans === 0 || getType !== 1) return say('manage_hall_cmd', 'S2C_GET_MANOR_HARVEST', { errCode: 1 });
      player.data('income').since = server.clock.now();
      const reward = [{ id: BEANS, num: beans }];
      award(player, reward);
      return say('manage_hall_cmd', 'S2C_GET_MANOR_HARVEST', { reward: onWire(reward) });
    },
  });
};
