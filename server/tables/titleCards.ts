// What changes the title score of a hand: the room, the win streak, the title, member cards and time cards.

import { membershipOf } from '../calls/membership.ts';
import { endOf, type Work } from '../effects.ts';
import type { Player } from '../player.ts';
import { hasProp, useProp } from '../props.ts';
import type { Room } from '../rooms.ts';
import * as titles from './titles.ts';

/** As messages describe it: `percentage` in percent or imprints, `time` in seconds that the card has left. */
export interface Bonus {
  type: number;
  percentage: number;
  value?: number;
  time?: number;
}

const DOUBLE = 100;
const HALF = 50;
const THIRD = 30;

function secondsLeft(player: Player, work: Work): number {
  return Math.ceil((endOf(player, work) - player.server.clock.now()) / 1000);
}

/** The bonus of an active time card. */
const timed = (player: Player, work: Work, type: number, percentage: number): Bonus[] =>
  endOf(player, work) > 0 ? [{ type, percentage, time: secondsLeft(player, work) }] : [];

const MEMBER = 50;
/** Member card → the type of its bonus. */
const MEMBERS = [20, 17, 18];

/** A player with several member cards gets only one bonus. */
function memberBonus(player: Player): Bonus[] {
  const type = MEMBERS[membershipOf(player).vlevel];
  return type ? [{ type, percentage: MEMBER }] : [];
}

/** The bonuses for the score of a win, in percent. Without any score no card is used up. */
export function raise(player: Player, room: Room, score: number): Bonus[] {
  const { level, streak } = player.data('title');
  const double = score > 0 ? useProp(player, 'doubleScore') : null;
  return [
    { type: 1, percentage: room.percent },
    { type: 2, percentage: titles.streakBonus(streak) },
    { type: 3, percentage: titles.titleBonus(level) },
    ...memberBonus(player),
    ...(double === 'piece' ? [{ type: 12, percentage: DOUBLE }] : timed(player, 'doubleScore', 10, DOUBLE)),
    ...timed(player, 'halfMore', 11, HALF),
    ...timed(player, 'thirdMore', 19, THIRD),
  ].filter(({ percentage }) => percentage > 0);
}

/** The title after a loss, reduced by active cards. */
export function soften(player: Player, from: titles.Standing): ReturnType<typeof titles.fall> & { cards: Bonus[] } {
  const fall = titles.fall(from);
  const isHurt = fall.to.level !== from.level || fall.to.imprint !== from.imprint || fall.to.score !== from.score;
  if (!isHurt) return { ...fall, cards: [] };
  const spared = useProp(player, 'noLoss');
  if (spared) {
    const cards = spared === 'piece' ? [{ type: 15, percentage: 0 }] : timed(player, 'noLoss', 13, 0);
    return { to: { ...from }, imprints: 0, lost: 0, kept: false, cards };
  }
  const cards = timed(player, 'halfLoss', 14, HALF);
  const softer = cards.length > 0 ? titles.fall(from, HALF) : fall;
  if (softer.to.level === from.level || !useProp(player, 'keepLevel')) return { ...softer, cards };
  const to = { level: from.level, imprint: 0, score: 0 };
  return { ...softer, to, imprints: 0, lost: from.score, cards: [...cards, { type: 16, percentage: 0 }] };
}

const RAISING = [81, 82, 85, 86];
const SPARING = [79, 80, 83, 84];

/** A card in the bag that would have helped in this hand. The result screen points to it. */
export function cardToPointOut(player: Player, wins: boolean): number {
  const isHelped = wins
    ? hasProp(player, 'doubleScore') || endOf(player, 'halfMore') > 0
    : hasProp(player, 'noLoss') || endOf(player, 'halfLoss') > 0;
  const bag = player.data('bag');
  return isHelped ? 0 : ((wins ? RAISING : SPARING).find((id) => (bag[id] ?? 0) > 0) ?? 0);
}
