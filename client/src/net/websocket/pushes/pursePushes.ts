// Push handlers for money, exchanges and the backpack.

import { initiaciveUpdateMoney, takeMoney } from '#client/core/data/purse.ts';
import { events } from '#client/framework/event/event-hub.ts';
import type { Message } from '#protocol/messages.ts';
import { handlePushes } from './handlers.ts';

declare global {
  interface HubEvents {
    /** For the card table, which shows the money of all seats. The player's own money is already updated. */
    MONEY_TOLD: [data: Message<'common', 'S2C_UPDATE_MONEY'>];
  }
}

handlePushes({
  common: {
    S2C_UPDATE_MONEY(data) {
      takeMoney(data);
      events.emit('MONEY_TOLD', data);
    },
    S2C_GET_MONEY: initiaciveUpdateMoney,
  },
  exchange: {
    S2C_EXCHANGE_INFO: (data) => events.emit('S2C_EXCHANGE_INFO', data),
    S2C_SCORE_EXCHANGE_INFO: (data) => events.emit('S2C_SCORE_EXCHANGE_INFO', data),
  },
  knapsack: { S2C_USE_KNAPSACK: (data) => events.emit('S2C_USE_KNAPSACK', data) },
});
