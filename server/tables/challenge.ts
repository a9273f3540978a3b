// The stamina challenge: a point of stamina buys a round of classic games. Enough score in a round wins an imprint of the
// title; lost games cost hearts, and losing all hearts costs an imprint.

import type { MessageFields } from '#protocol/messages.ts';
import { award, countOf, spend } from '../goods.ts';
import type { Player } from '../player.ts';
import { useProp } from '../props.ts';
import type { Seat } from './hand.ts';
import { total } from './points.ts';
import { type NewTitle, reachTitle, tellPrizes } from './prizes.ts';
import type { Settlement } from './settle.ts';
import type { Table } from './table.ts';
import { raise } from './titleCards.ts';
import * as titles from './titles.ts';

export interface Round {
  hearts: number;
  /** Lost games counted for the next lost heart. */
  losses: number;
  score: number;
  revives: number;
}

declare global {
  interface AccountSections {
    /**
     * `nextAt`: when the next point of stamina comes, in milliseconds, 0 if it is full. `knows`: the first points were
     * granted. `lost`: the cost of the last lost round, until a new one begins.
     */
    challenge: {
      round: Round | null;
      nextAt: number;
      knows: boolean;
      lost?: { change: TitleChange; at: number } | null;
    };
  }
}

export const STAMINA = 99;
const HEART_GUARD = 98;
export const FULL = 5;
const REFILL_MS = 20 * 60_000;
const HEARTS = 3;
const LOSSES_PER_HEART = 2;
/** About five wins. It grows with the title's bonus on the score. */
const TARGET_SCORE = 120;
export const REVIVE = { most: 1, diamonds: 20 };
/** How long the client waits for a reply. */
const REPLY_TIMEOUT_MS = 3_000;

/** Stamina sold for diamonds. */
export const PACKS = [
  { id: 1, buyId: 1, eyCnt: 5, cnt: 40 },
  { id: 2, buyId: 2, eyCnt: 2, cnt: 18 },
  { id: 3, buyId: 3, eyCnt: 1, cnt: 10 },
];

const targetOf = (player: Player): number =>
  Math.round((TARGET_SCORE * (100 + titles.titleBonus(player.data('title').level))) / 100);

/** Adds the points of stamina that have regenerated, up to the limit. */
export function refill(player: Player): void {
  const challenge = player.data('challenge');
  const now = player.server.clock.now();
  if (!challenge.knows) {
    challenge.knows = true;
    award(player, [{ id: STAMINA, num: FULL }]);
  }
  let missing = FULL - countOf(player, STAMINA);
  if (missing > 0 && challenge.nextAt === 0) challenge.nextAt = now + REFILL_MS;
  let grown = 0;
  for (; missing > 0 && challenge.nextAt <= now; missing--, grown++) challenge.nextAt += REFILL_MS;
  if (grown > 0) award(player, [{ id: STAMINA, num: grown }]);
  if (missing <= 0) challenge.nextAt = 0;
}

const roundInfo = (player: Player, { hearts, losses, score, revives }: Round) => ({
  leftEy: hearts,
  maxEy: HEARTS,
  gameCount: [losses, LOSSES_PER_HEART],
  tScores: [score, targetOf(player)],
  useEaster: [revives, REVIVE.most, REVIVE.diamonds],
});

export function stamina(player: Player): NonNullable<MessageFields<'energy', 'S2C_ENERGY_INFO'>['eInfo']> {
  const isNew = !player.data('challenge').knows;
  refill(player);
  const { round, nextAt } = player.data('challenge');
  const left = nextAt === 0 ? 0 : Math.ceil((nextAt - player.server.clock.now()) / 1000);
  return {
    energyVal: [countOf(player, STAMINA)],
    cdTime: left,
    ...(round && { eyInfo: roundInfo(player, round) }),
    cnaBuyInfo: PACKS,
    isNewRegister: isNew ? 1 : 0,
  };
}

export const tellRound = (player: Player): void => {
  const { round } = player.data('challenge');
  player.push('energy', 'S2C_ENERGY_ROOM_INFO', { isEyMode: 1, ...(round && { eyInfo: roundInfo(player, round) }) });
};

/** Starts a round; false without stamina. */
export function begin(player: Player): boolean {
  refill(player);
  if (!spend(player, [{ id: STAMINA, num: 1 }])) return false;
  const round = { hearts: HEARTS, losses: 0, score: 0, revives: 0 };
  Object.assign(player.data('challenge'), { round, lost: null });
  return true;
}

type TitleChange = NonNullable<MessageFields<'energy', 'S2C_END_TITLE_INFO'>['endTitleInfo']>;

function titleChange({ level, imprint }: titles.Standing, to: titles.Standing, isProtect = false): TitleChange {
  return {
    level: [level, to.level],
    imprint: [imprint, to.imprint],
    needImprint: [titles.needImprint(level), titles.needImprint(to.level)],
    isProtect: isProtect ? 1 : 0,
  };
}

/** Whether all hearts are lost and one can be bought back on the result screen. */
export function mayRevive(player: Player): boolean {
  const { round } = player.data('challenge');
  return round !== null && round.hearts === 0 && round.revives < REVIVE.most;
}

/**
 * Ends a lost round and returns its cost. A later repetition returns the same, as the first reply may have been lost. Null
 * after a double tap or without a round.
 */
export function endRound(player: Player): TitleChange | null {
  const challenge = player.data('challenge');
  const now = player.server.clock.now();
  const { round, lost } = challenge;
  if (!round) return lost && now - lost.at >= REPLY_TIMEOUT_MS ? lost.change : null;
  const change = giveUp(player);
  challenge.lost = { change, at: now };
  return change;
}

/** The card that protects the title in other games works here, too. */
function giveUp(player: Player): TitleChange {
  player.data('challenge').round = null;
  const { level, imprint, score } = player.data('title');
  const before = { level, imprint, score };
  const { to, kept } = titles.dropImprint(before);
  if (to.level < level && useProp(player, 'keepLevel')) return titleChange(before, before, true);
  reachTitle(player, to);
  return titleChange(before, to, kept && to.level > 1);
}

/** The result of a game in a round. `played`: the round after it. */
export interface RoundEnd {
  info: MessageFields<'energy', 'S2C_EY_ENDGAME_INFO'>;
  played: Round;
  costsHeart: boolean;
  reached: NewTitle | null;
}

export function settleChallenge(table: Table, player: Player, seat: Seat, settlement: Settlement): RoundEnd {
  const wins = settlement.wins[seat]!;
  const round = player.data('challenge').round!;
  const points = total(table.state.points[seat]!);
  const bonuses = wins ? raise(player, table.room, points) : [];
  const more = bonuses.reduce((sum, { percentage }) => sum + percentage, 0);
  const score = Math.round((points * (100 + more)) / 100);
  const target = targetOf(player);
  const cost = wins ? { heart: false, guard: false } : countLoss(player, round);
  if (wins) round.score += score;
  const played = { ...round };
  const prize = round.score >= target ? winRound(player) : null;
  const info = {
    isWin: wins ? 1 : 0,
    isDz: seat === table.hand!.state.landlord ? 1 : 0,
    endScoreInfo: [score, played.score, target],
    addInfos: bonuses.map(({ type, percentage, time, value }) => ({
      type,
      val: percentage,
      value,
      time: time && Math.ceil(player.server.clock.now() / 1000) + time,
    })),
    UseEyProtectProp: cost.guard ? 1 : 0,
    connWin: player.data('title').streak,
    ...(prize && { endTitleInfo: prize.change }),
  };
  return { info, played, costsHeart: cost.heart, reached: prize && prize.reached };
}

/** Tells the current state of the round. */
export function tellRoundEnd(player: Player, { info, played, costsHeart, reached }: RoundEnd): void {
  if (reached) tellPrizes(player, reached);
  const now = player.data('challenge').round ?? played;
  // No heart breaks on the screen if it was bought back meanwhile.
  const isConsumeEy = costsHeart && now.revives === played.revives ? 1 : 0;
  player.push('energy', 'S2C_EY_ENDGAME_INFO', { ...info, isConsumeEy, eyInfo: roundInfo(player, now) });
}

function winRound(player: Player): { change: TitleChange; reached: NewTitle } {
  player.data('challenge').round = null;
  const { level, imprint, score } = player.data('title');
  const { to } = titles.climb(player.data('title'), 0, 1);
  return { change: titleChange({ level, imprint, score }, to), reached: reachTitle(player, to) };
}

function countLoss(player: Player, round: Round): { heart: boolean; guard: boolean } {
  if (++round.losses < LOSSES_PER_HEART) return { heart: false, guard: false };
  round.losses = 0;
  if (spend(player, [{ id: HEART_GUARD, num: 1 }])) return { heart: false, guard: true };
  round.hearts--;
  return { heart: true, guard: false };
}
