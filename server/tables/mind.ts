// How computer players decide. They bid by their hand, help their partner and keep their bombs for when it counts.
import { GamePattern, type CardCode, type FeatureValue } from '../../client/protocol/cards.ts';
import { gameOf } from '../../client/protocol/games.ts';
import type { HintEntry } from '../../client/room/util/rules.ts';
import { canForesee, foresee } from './foresight.ts';
import { Bid, NOBODY, without, type Act, type Hand, type Seat } from './hand.ts';
import { countsOf, shapeOf } from './shape.ts';
import { viewOf, type SeatView } from './view.ts';
import { Kind, figureIn, isBomb, kindOf } from './worth.ts';

export interface Temper {
  /** -1 careful to 1 daring: bids, doubles and beats sooner. */
  daring: number;
  /** 0 to 1: how long bombs are kept. */
  thrift: number;
  /** Factor of the time to think. */
  pace: number;
  /** How often each choice is played to its end in thought; 0 goes by habit. */
  insight: number;
}

export const CALM: Temper = { daring: 0, thrift: 0.5, pace: 1, insight: 40 };

/** Low is good: plays still to make, less what the hand can win back. */
function burden(cards: readonly CardCode[], wild: readonly number[]): number {
  if (cards.length === 0) return -10;
  const { turns, bombs, control } = shapeOf(cards, wild);
  return turns - 0.9 * bombs - 0.45 * control;
}

/** 0 for an ordinary hand; one in six is above 1.5. */
export const strength = ({ cards, wild, pattern }: SeatView): number => gameOf(pattern).usualHand - burden(cards, wild);

function bid(view: SeatView, { daring }: Temper): Act {
  const isCalled = view.bids.some((one) => one === Bid.call || one === Bid.grab);
  return { kind: 'bid', yes: strength(view) + daring * 0.7 > (isCalled ? 1.2 : -0.1) };
}

function double(view: SeatView, { daring }: Temper): Act {
  const needed = view.seat === view.landlord ? 2 : 1.8;
  return { kind: 'double', level: strength(view) + daring * 0.6 > needed ? 1 : 0 };
}

interface Table {
  view: SeatView;
  temper: Temper;
  /** Cards of the opponent who holds fewest. */
  danger: number;
  /** How many cards the next player holds when it is the partner; else 0. */
  partnerNext: number;
  /** What it is worth to keep a bomb: less with more of them. */
  bombWorth: number;
}

const isPartner = ({ landlord, pattern }: SeatView, one: number, other: number): boolean =>
  pattern !== GamePattern.blood && landlord !== NOBODY && one !== other && one !== landlord && other !== landlord;

function lookAround(view: SeatView, temper: Temper): Table {
  const { seat, counts } = view;
  const rivals = counts.filter((count, other) => other !== seat && count > 0 && !isPartner(view, seat, other));
  const next = (seat + 1) % counts.length;
  return {
    view,
    temper,
    danger: Math.min(99, ...rivals),
    partnerNext: isPartner(view, seat, next) ? counts[next]! : 0,
    bombWorth: (1.2 + temper.thrift) / Math.max(1, shapeOf(view.cards, view.wild).bombs),
  };
}

/** Opponents with few cards may beat a play of so few. */
function risk({ danger, view }: Table, cards: readonly CardCode[], tzz: FeatureValue): number {
  if (cards.length !== danger || danger > 2 || kindOf(tzz) > Kind.pair) return 0;
  return figureIn(tzz) >= view.highest ? 0 : 3 - figureIn(tzz) * 0.1;
}

function leadCost(table: Table, [cards, tzz]: HintEntry, rest: readonly CardCode[]): number {
  const { view, bombWorth, partnerNext } = table;
  const isGift = partnerNext === 1 && kindOf(tzz) === Kind.single;
  const after = burden(rest, view.wild);
  const bomb = isBomb(tzz) && after > -1 ? bombWorth : 0;
  return after + 0.05 * figureIn(tzz) - 0.02 * cards.length + bomb + risk(table, cards, tzz) - (isGift ? 2 : 0);
}

function lead(table: Table, plays: readonly HintEntry[]): HintEntry {
  return cheapest(table.view.cards, plays, (play, rest) => leadCost(table, play, rest))!.play;
}

interface Choice {
  play: HintEntry;
  cost: number;
  rest: CardCode[];
}

function cheapest(
  hand: readonly CardCode[],
  plays: readonly HintEntry[],
  cost: (play: HintEntry, rest: CardCode[]) => number,
): Choice | null {
  let best: Choice | null = null;
  for (const play of plays) {
    const rest = without(hand, play[0]);
    if (!rest) continue;
    const choice = { play, rest, cost: rest.length === 0 ? -99 : cost(play, rest) };
    if (!best || choice.cost < best.cost) best = choice;
  }
  return best;
}

/** What it is worth to spend on taking the lead from an opponent. */
function eagerness({ danger, temper, view }: Table): number {
  const near = danger <= 2 ? 4 : danger <= 5 ? 2 : danger <= 9 ? 0.8 : 0.25;
  return near + temper.daring * 0.3 + (view.pattern === GamePattern.blood ? 0.5 : 0);
}

const followCost = ({ view, bombWorth }: Table, [, tzz]: HintEntry, rest: readonly CardCode[]): number =>
  burden(rest, view.wild) + (isBomb(tzz) ? bombWorth : 0) + 0.01 * figureIn(tzz);

function follow(table: Table, plays: readonly HintEntry[]): HintEntry | null {
  const { view, bombWorth } = table;
  const { cards, toBeat, wild, seat, landlord, counts } = view;
  const now = burden(cards, wild);
  const best = cheapest(cards, plays, (play, rest) => followCost(table, play, rest));
  if (!best) return null;
  const isWon = best.cost < -50 || shapeOf(best.rest, wild).turns <= 1;
  if (isWon) return best.play;
  const [, tzz] = best.play;
  if (isPartner(view, seat, toBeat!.seat)) {
    // Take over from the partner only cheaply, and to stop the landlord who plays next.
    const guards = (seat + 1) % counts.length === landlord && figureIn(toBeat!.tzz) < 13;
    const isCheap = !isBomb(tzz) && figureIn(tzz) <= 13 && best.cost < now - 0.3;
    return guards && isCheap && counts[toBeat!.seat]! > 2 ? best.play : null;
  }
  if (isBomb(tzz) && bombWorth > 1 && table.danger > 8 && toBeat!.cards.length < 6) return null;
  return best.cost <= now + eagerness(table) ? best.play : null;
}

/** Plays that are worth a thought. */
const MOST_OPTIONS = 6;
/** What habit is worth beside foresight. */
const TRUST = 0.25;

/** Thinks the likeliest plays through, and the pass. */
function think(table: Table, plays: readonly HintEntry[], habit: HintEntry | null): HintEntry | null {
  const { view, temper } = table;
  const { toBeat, cards } = view;
  if (habit && habit[0].length === cards.length) return habit;
  const costOf = toBeat ? followCost : leadCost;
  const ranked = plays
    .flatMap((play) => {
      const rest = without(cards, play[0]);
      return rest ? [{ play, rest, cost: costOf(table, play, rest) }] : [];
    })
    .sort((a, b) => a.cost - b.cost)
    .slice(0, MOST_OPTIONS);
  const pass = { play: null, rest: cards, cost: 0 };
  const options = toBeat ? [...ranked, pass] : ranked;
  if (options.length < 2) return options[0]?.play ?? null;
  const values = foresee(
    view,
    options.map(({ play, rest }) => ({ tzz: play?.[1] ?? 0, rest: countsOf(rest) })),
    temper.insight,
  );
  let best = 0;
  options.forEach(({ play }, i) => {
    if (play?.[1] === habit?.[1]) values[i]! += TRUST;
    if (values[i]! > values[best]!) best = i;
  });
  return options[best]!.play;
}

function play(view: SeatView, temper: Temper): Act {
  const { toBeat, rules, cards, wild } = view;
  const plays = rules.getAllHintCards(cards, toBeat?.tzz ?? 0, !toBeat, wild);
  const table = lookAround(view, temper);
  const habit = toBeat ? follow(table, plays) : lead(table, plays);
  const choice = temper.insight > 0 && canForesee(view) ? think(table, plays, habit) : habit;
  return { kind: 'play', cards: [...(choice?.[0] ?? [])], ...(choice && { tzz: choice[1] }) };
}

/** What to do in this seat, which has to act. */
export function decide(hand: Hand, seat: Seat, temper: Temper): Act {
  const { stage, broke } = hand.state;
  if (broke === seat) return { kind: 'giveUp' };
  const view = viewOf(hand, seat);
  if (stage === 'bid') return bid(view, temper);
  return stage === 'double' ? double(view, temper) : play(view, temper);
}

/** For a player who lets the time for a bid or a doubling pass. */
export const refuse = ({ state }: Hand): Act =>
  state.stage === 'bid' ? { kind: 'bid', yes: false } : { kind: 'double', level: 0 };
