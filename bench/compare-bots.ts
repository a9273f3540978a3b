// Compares the bots with others that hold the same cards in the same seats, over 2,000 hands of each game or as many as
// HANDS says. The others are simple bots or, with RIVAL, the bots of another checkout. The first bidder is the landlord;
// with BIDS all players bid like bots.

import path from 'node:path';
import { pathToFileURL } from 'node:url';
import type { HintEntry } from '../client/room/util/rules.ts';
import { seatsOf } from '../server/tables/deal.ts';
import { Hand, type Act, type Seat } from '../server/tables/hand.ts';
import * as mind from '../server/tables/mind.ts';
import { NOBODY } from '../server/tables/multiple.ts';
import { PATTERNS, findFolly } from '../server/tables/simulate.ts';
import { viewOf } from '../server/tables/view.ts';
import { kindOf } from '../server/tables/worth.ts';

type Player = typeof mind.decide;

const HANDS = Number(process.env.HANDS ?? 2_000);
const { RIVAL, BIDS } = process.env;

type Order = (one: HintEntry, other: HintEntry) => number;
const lowestFirst: Order = ([, one], [, other]) => one - other;
const asHinted: Order = () => 0;

/**
 * A simple bot: leads the group of its lowest card, beats with the first play of the same kind, and never beats its partner.
 */
const simple =
  (order: Order): Player =>
  (hand, seat) => {
    const { cards, toBeat, landlord, rules, wild } = viewOf(hand, seat);
    if (hand.state.broke === seat) return { kind: 'giveUp' };
    const isPartners = toBeat !== null && landlord !== NOBODY && seat !== landlord && toBeat.seat !== landlord;
    if (isPartners) return { kind: 'play', cards: [] };
    const lowest = cards.filter((card) => Math.trunc(card / 10) === Math.trunc(cards.at(-1)! / 10));
    if (!toBeat) return { kind: 'play', cards: rules.getFeature([...lowest]) > 0 ? lowest : lowest.slice(0, 1) };
    const isAlike = ([, tzz]: HintEntry): boolean => kindOf(tzz) === kindOf(toBeat.tzz);
    const alike = rules.getAllHintCards(cards, toBeat.tzz, false, wild).filter(isAlike);
    const [found = [], tzz] = alike.sort(order)[0] ?? [];
    return { kind: 'play', cards: found, ...(tzz && { tzz }) };
  };

const rivals: [name: string, Player][] = RIVAL
  ? [[RIVAL, ((await import(pathToFileURL(path.resolve(RIVAL, 'server/tables/mind.ts')).href)) as typeof mind).decide]]
  : [
      ['lowest first', simple(lowestFirst)],
      ['as hinted', simple(asHinted)],
    ];

let follies = 0;

/**
 * How often `one` wins against the others, in percent: as the landlord, or in the blood game in each seat. The landlord's
 * seat does not depend on the players.
 */
function winsOf(pattern: number, one: Player, others: Player): number {
  const purses = Array.from({ length: seatsOf(pattern) }, () => 1e9);
  let wins = 0;
  for (let i = 0; i < HANDS; i++) {
    const hand = new Hand({ pattern, seed: `tournament ${i}`, bet: 1, baseMultiple: 1, fee: 0, cap: 0, purses });
    const { state } = hand;
    const alone = (): Seat => (state.landlord === NOBODY ? i % purses.length : state.landlord);
    const actOf = (seat: Seat, player: Player): Act => {
      if (seat === NOBODY) return { kind: 'dealt' };
      if (state.stage === 'double') return { kind: 'double', level: 0 };
      if (state.stage === 'bid' && !BIDS) return { kind: 'bid', yes: seat === state.first };
      return (state.stage === 'bid' ? mind.decide : player)(hand, seat, mind.CALM);
    };
    while (state.stage !== 'over') {
      const seat = hand.acting[0] ?? NOBODY;
      const player = seat === alone() ? one : others;
      const act = actOf(seat, player);
      const happenings = hand.apply({ seat, act });
      if (!happenings) throw new Error(`game ${pattern}, hand ${i}: refused ${JSON.stringify(act)}`);
      if (player === mind.decide && findFolly(hand, happenings)) follies++;
    }
    if (state.settlement!.wins[alone()]) wins++;
  }
  return (100 * wins) / HANDS;
}

for (const pattern of PATTERNS) {
  for (const [name, rival] of rivals) {
    follies = 0;
    const usual = winsOf(pattern, rival, rival);
    const alone = winsOf(pattern, mind.decide, rival);
    const together = 100 - winsOf(pattern, rival, mind.decide);
    const compare = (ours: number, theirs: number): string => `${ours.toFixed(1)} % for ${theirs.toFixed(1)} %`;
    console.log(
      `game ${pattern}, ${name}: alone ${compare(alone, usual)}, together ${compare(together, 100 - usual)}, follies ${follies}`,
    );
  }
}
