import { award, spend } from '../goods.ts';
import { DIAMONDS } from '../items.ts';
import { say } from '../messages.ts';
import type { Player } from '../player.ts';
import { findChallenge } from '../rooms.ts';
import type { Module } from '../server.ts';
import { begin, endRound, PACKS, mayRevive, REVIVE, STAMINA, stamina, tellRound } from '../tables/challenge.ts';
import { matchmakers } from '../tables/matchmakers.ts';
import { forgetEnd } from '../tables/missed.ts';

const MAX_PACKS_PER_PURCHASE = 10;

/** Stamina: buying it, and starting rounds of the stamina challenge with it. */
const energy: Module = (server) => {
  server.keep('challenge', () => ({ round: null, nextAt: 0, knows: false }));
  /** No round starts or ends during a hand, as the round decides whether the hand counts for the title. */
  const isPlaying = (player: Player): boolean => matchmakers.get(server)!.isPlaying(player);

  server.on('energy', {
    C2S_ENERGY_INFO: (player) => say('energy', 'S2C_ENERGY_INFO', { eInfo: stamina(player) }),

    /** Nothing is charged if matchmaking would refuse the player; the request for a match then gives the reason. */
    C2S_REQUEST_START_CHALLENGE(player, { gameType }) {
      const room = findChallenge(gameType);
      const isRefused = !room || isPlaying(player) || matchmakers.get(server)!.refusalOf(player, room) !== null;
      const mayBegin = !isRefused && player.data('challenge').round === null;
      const errCode = !mayBegin ? 2 : begin(player) ? 0 : 1;
      return say('energy', 'S2C_REQUEST_START_CHALLENGE', { errCode, eInfo: stamina(player) });
    },

    C2S_CONFIRM_CHALLENGE(player) {
      player.push('energy', 'S2C_CONFIRM_CHALLENGE', {});
      const endTitleInfo = isPlaying(player) ? null : endRound(player);
      if (!endTitleInfo) return;
      forgetEnd(player);
      player.push('energy', 'S2C_ENERGY_INFO', { eInfo: stamina(player) });
      player.push('energy', 'S2C_END_TITLE_INFO', { endTitleInfo });
    },

    C2S_EY_EASTER_REQUSET(player) {
      const { round } = player.data('challenge');
      if (!round || !mayRevive(player)) return say('energy', 'S2C_EY_EASTER_RESULT', { errCode: 2 });
      if (!spend(player, [{ id: DIAMONDS, num: REVIVE.diamonds }])) {
        return say('energy', 'S2C_EY_EASTER_RESULT', { errCode: 1 });
      }
      Object.assign(round, { hearts: 1, losses: 0, revives: round.revives + 1 });
      tellRound(player);
      return say('energy', 'S2C_EY_EASTER_RESULT', {});
    },

    C2S_EYSHOP_BUY(player, { id, cnt }) {
      const pack = PACKS.find(({ buyId }) => buyId === id);
      if (!pack || cnt < 1 || cnt > MAX_PACKS_PER_PURCHASE) return say('energy', 'S2C_EYSHOP_BUY', { errCode: 2 });
      if (!spend(player, [{ id: DIAMONDS, num: pack.cnt * cnt }]))
        return say('energy', 'S2C_EYSHOP_BUY', { errCode: 1 });
      award(player, [{ id: STAMINA, num: pack.eyCnt * cnt }]);
      player.push('energy', 'S2C_ENERGY_INFO', { eInfo: stamina(player) });
      return say('energy', 'S2C_EYSHOP_BUY', {});
    },
  });
};
export default energy;
