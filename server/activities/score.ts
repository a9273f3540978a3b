// The score that players get for spending diamonds, and the rewards that it buys.

import { seconds } from '../clock.ts';
import { award, countOf, spend } from '../goods.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import type { GameServer } from '../server.ts';
import { SCORE } from './ladders.ts';
import { thisMonth } from './periods.ts';

/** `type`: the item's number in this message. */
const OFFERS = [
  { id: 1, needScore: 10, type: 5, item: 51, count: 1 },
  { id: 2, needScore: 15, type: 6, item: 53, count: 1 },
  { id: 3, needScore: 20, type: 7, item: 52, count: 1 },
  { id: 4, needScore: 50, type: 1, item: 50, count: 500_000 },
  { id: 5, needScore: 300, type: 3, item: 71, count: 1 },
  { id: 6, needScore: 800, type: 1, item: 50, count: 10_000_000 },
];
const REFUSED = 1;
const MOST = 10_000;
const DOT = 4;

/** Red points that are lit while the score is enough for a reward. */
export const scoreDots = (player: Player): number[] =>
  OFFERS.some(({ needScore }) => countOf(player, SCORE) >= needScore) ? [DOT] : [];

export function openScore(server: GameServer): void {
  const cheapest = Math.min(...OFFERS.map(({ needScore }) => needScore));
  server.happened.on('moved', (player, { id, by }) => {
    if (id !== SCORE) return;
    const score = countOf(player, SCORE);
    if (score >= cheapest && score - by < cheapest) player.push('dayActivity', 'S2C_ACTIV_REDDOT_TIP', { tipID: DOT });
  });
  server.on('exchange', {
    C2S_SHOW_SCORE_EXCHANGE_INFO(player) {
      const { start, end } = thisMonth(server.clock.now());
      return say('exchange', 'S2C_SHOW_SCORE_EXCHANGE_INFO', {
        score: countOf(player, SCORE),
        startTime: seconds(start),
        endTime: seconds(end) - 1,
        rInfo: OFFERS.map(({ id, needScore, type, count }) => ({ id, needScore, type, count })),
      });
    },
    C2S_SCORE_EXCHANGE_INFO(player, { id, exchCount }) {
      const offer = OFFERS.find((one) => one.id === id);
      const isPossible = offer && exchCount >= 1 && exchCount <= MOST;
      if (!isPossible || !spend(player, [{ id: SCORE, num: offer.needScore * exchCount }])) {
        return say('exchange', 'S2C_SCORE_EXCHANGE_INFO', { errCode: REFUSED });
      }
      const count = offer.count * exchCount;
      award(player, [{ id: offer.item, num: count }]);
      return say('exchange', 'S2C_SCORE_EXCHANGE_INFO', { type: offer.type, count });
    },
  });
}
