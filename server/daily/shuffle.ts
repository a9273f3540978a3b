// Visible shuffling of the cards: free a few times a day, then for diamonds.

import { spend } from '../goods.ts';
import { DIAMONDS } from '../items.ts';
import type { Player } from '../player.ts';
import type { Module } from '../server.ts';
import { refuse } from '../web.ts';
import { ofToday } from './ofToday.ts';

declare global {
  interface AccountSections {
    /** `hands`: how many hands the player had played at the last shuffle. */
    shuffle: { day: number; used: number; hands: number };
  }
}

const FREE = 3;
const PRICE = 5;

const today = (player: Player): AccountSections['shuffle'] => ofToday(player, 'shuffle', { used: 0, hands: -1 });

export const shuffleOffer = (player: Player): { status: 0 | 1; surplusTimes: number; price: number } => ({
  status: 1,
  surplusTimes: Math.max(0, FREE - today(player).used),
  price: PRICE,
});

export const shuffle: Module = (server) => {
  server.keep('shuffle', () => ({ day: 0, used: 0, hands: -1 }));
  server.web.on({
    'shuffle shuffle'(player) {
      const own = today(player);
      const hands = player.data('career').games;
      if (own.hands === hands) return null; // already paid
      if (own.used >= FREE && !spend(player, [{ id: DIAMONDS, num: PRICE }])) return refuse('钻石不足');
      own.used++;
      own.hands = hands;
      return null;
    },
  });
};
