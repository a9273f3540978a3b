// How bots decide: they bid by their hand, help their partner, and save their bombs. Strong bots rate plays with a neural
// network and simulate the best ones.

import type { HintEntry } from '#client/forServer/cards.ts';
import { GamePattern, type CardCode, type FeatureValue } from '#protocol/cards.ts';
import { gameOf } from '#protocol/games.ts';
import { ACE, BIG_JOKER, LITTLE_JOKER, TWO, countsOf, figureOf, type Counts } from './figures.ts';
import { canForesee, foresee } from './foresight.ts';
import { Bid, without, type Act, type Hand, type Seat } from './hand.ts';
import { NOBODY } from './multiple.ts';
import { isJudged, opinionsOf } from './opinions.ts';
import { shapeOf } from './shape.ts';
import { viewOf, type SeatView } from './view.ts';
import { Kind, figureIn, isBomb, kindOf } from './worth.ts';

export interface Temper {
  /** -1 careful to 1 daring. A daring bot bids, doubles and beats more often. */
  daring: number;
  /** 0 to 1: how long the bot saves its bombs. */
  thrift: number;
  /** Factor for the thinking time. */
  pace: number;
  /** How thoroughly the bot compares plays by simulation; 0: it only follows simple rules. */
  insight: number;
}

/** Bots with at least this insight also use the neural network. Those in the cheapest rooms have less. */
export const LEARNED = 30;

export const CALM: Temper = { daring: 0, thrift: 0.5, pace: 1, insight: 40 };

/** How bad a hand is: the plays still needed, less the bombs and high cards that take the lead. */
function burden(cards: readonly CardCode[], wild: readonly number[]): number {
  if (cards.length === 0) return -10;
  const { turns, bombs, control } = shapeOf(cards, wild);
  return turns - 0.9 * bombs - 0.45 * control;
}

/** The value of a hand for the bidding. High cards and bombs count; the number of plays hardly matters. */
function weigh({ cards, wild }: SeatView): number {
  const { bombs, control } = shapeOf(cards, wild);
  return 2.5 * bombs + 1.7 * control;
}

function bid(view: SeatView, { daring }: Temper): Act {
  const { call, grab } = gameOf(view.pattern).weights;
  const isCalled = view.bids.some((one) => one === Bid.call || one === Bid.grab);
  return { kind: 'bid', yes: weigh(view) + daring * 0.5 > (isCalled ? grab : call) };
}

function double(view: SeatView, { daring }: Temper): Act {
  const [asLandlord, asOther] = gameOf(view.pattern).weights.doubles;
  const needed = view.seat === view.landlord ? asLandlord : asOther;
  return { kind: 'double', level: weigh(view) + daring * 0.5 > needed ? 1 : 0 };
}

const QUEEN = 12;
const KING = 13;

interface Table {
  view: SeatView;
  temper: Temper;
  /** The fewest cards that an opponent holds. */
  danger: number;
  /** The number of cards of the next player if that is the partner, otherwise 0. */
  partnerNext: number;
  /** The value of keeping a bomb; lower if there are several. */
  bombWorth: number;
}

const isPartner = ({ landlord, pattern }: SeatView, one: number, other: number): boolean =>
  pattern !== GamePattern.BLOOD && landlord !== NOBODY && one !== other && one !== landlord && other !== landlord;

function dangerIn(view: SeatView): number {
  const { seat, counts } = view;
  return Math.min(99, ...counts.filter((count, other) => other !== seat && count > 0 && !isPartner(view, seat, other)));
}

function partnerNextIn(view: SeatView): number {
  const { seat, counts } = view;
  const next = (seat + 1) % counts.length;
  return isPartner(view, seat, next) ? counts[next]! : 0;
}

const lookAround = (view: SeatView, temper: Temper): Table => ({
  view,
  temper,
  danger: dangerIn(view),
  partnerNext: partnerNextIn(view),
  bombWorth: (1.2 + temper.thrift) / Math.max(1, shapeOf(view.cards, view.wild).bombs),
});

/** The risk that an opponent with one or two cards left beats the play. */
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

/** How much the bot is willing to pay to take the lead from an opponent. */
function eagerness({ danger, temper, view }: Table): number {
  const near = danger <= 2 ? 4 : danger <= 5 ? 2 : danger <= 9 ? 0.8 : 0.25;
  return near + temper.daring * 0.3 + (view.pattern === GamePattern.BLOOD ? 0.5 : 0);
}

const followCost = ({ view, bombWorth }: Table, [, tzz]: HintEntry, rest: readonly CardCode[]): number =>
  burden(rest, view.wild) + (isBomb(tzz) ? bombWorth : 0) + 0.01 * figureIn(tzz);

/** Whether the landlord plays next and may win by beating the partner's play. */
function isLastChance({ seat, counts, landlord, toBeat, highest }: SeatView): boolean {
  const next = (seat + 1) % counts.length;
  return next === landlord && counts[next] === toBeat!.cards.length && figureIn(toBeat!.tzz) < highest;
}

/** Whether an opponent could win by beating a low single. The partner may need one, too, to play the last card. */
function mustBar(view: SeatView): boolean {
  const { toBeat } = view;
  return toBeat ? toBeat.cards.length === 1 && isLastChance(view) : dangerIn(view) === 1 && partnerNextIn(view) !== 1;
}

/**
 * Whether the play stops an opponent with one card: any play but a single that can be beaten, or the highest single of the
 * hand.
 */
const isBarrier = (view: SeatView, [cards]: HintEntry): boolean =>
  cards.length > 1 || figureOf(cards[0]!) >= Math.min(view.highest, figureOf(view.cards[0]!));

/**
 * Whether this card stops a card of the landlord that the partner's play does not. The landlord's bottom cards are known.
 */
function stopsMore({ toBeat, counts, landlord, unseen, bottom }: SeatView, [cards]: HintEntry): boolean {
  const held = bottom.length === counts[landlord] ? bottom : unseen;
  return cards.length === 1 && held.some((one) => one > figureIn(toBeat!.tzz) && one <= figureOf(cards[0]!));
}

/** The safest leads against an opponent with one card: groups of cards, and singles that nobody can beat. */
function safestOf({ cards, wild, highest }: SeatView, barriers: HintEntry[]): HintEntry[] {
  const isGroup = (play: HintEntry): boolean => play[0].length > 1 && !spendsBomb(cards, wild, play);
  if (!barriers.some(isGroup)) return barriers;
  return barriers.filter((play) => isGroup(play) || figureIn(play[1]) >= highest);
}

/** The other players' cards by figure. */
const othersIn = ({ unseen, bottom }: SeatView): Counts =>
  countsOf([...unseen, ...bottom].map((figure) => figure * 10));

/** When the partner's pair is on the table: pairs that stop one with which the landlord could win. */
function pairsThatStop(view: SeatView, plays: readonly HintEntry[]): HintEntry[] {
  const { cards, wild, toBeat } = view;
  const others = othersIn(view);
  return plays.filter(
    (play) =>
      !spendsBomb(cards, wild, play) &&
      others.some((some, figure) => some > 1 && figure > figureIn(toBeat!.tzz) && figure <= figureIn(play[1])),
  );
}

/** The plays that stop an opponent who is about to win. Empty if any play will do, or if the partner's play is enough. */
function barriersAmong(view: SeatView, plays: readonly HintEntry[]): HintEntry[] {
  const { seat, toBeat } = view;
  const barriers = mustBar(view) ? plays.filter((play) => isBarrier(view, play)) : [];
  if (!toBeat) return safestOf(view, barriers);
  const isPartners = isPartner(view, seat, toBeat.seat);
  if (isPartners && kindOf(toBeat.tzz) === Kind.pair) return isLastChance(view) ? pairsThatStop(view, plays) : [];
  const isFree = isPartners && !barriers.some((play) => stopsMore(view, play));
  return isFree ? [] : barriers;
}

/** Whether to beat the partner: to win now or next turn, or to block the landlord with a small card. */
function mayBeatPartner(view: SeatView, [cards, tzz]: HintEntry): boolean {
  const { seat, counts, landlord, toBeat, rules } = view;
  const rest = without(view.cards, cards)!;
  if (rest.length === 0 || rules.getFeature(rest) > 0) return true;
  const bars = (seat + 1) % counts.length === landlord && counts[toBeat!.seat]! > 2;
  return bars && kindOf(tzz) <= Kind.pair && figureIn(tzz) <= KING;
}

function follow(table: Table, plays: readonly HintEntry[], mayPass: boolean): HintEntry | null {
  const { view, bombWorth } = table;
  const { cards, toBeat, wild, seat } = view;
  const now = burden(cards, wild);
  const best = cheapest(cards, plays, (play, rest) => followCost(table, play, rest));
  if (!best) return null;
  const isWon = best.cost < -50 || shapeOf(best.rest, wild).turns <= 1;
  if (isWon || !mayPass) return best.play;
  const [, tzz] = best.play;
  if (isPartner(view, seat, toBeat!.seat) && !isLastChance(view)) return best.cost < now - 0.3 ? best.play : null;
  if (isBomb(tzz) && bombWorth > 1 && table.danger > 8 && toBeat!.cards.length < 6) return null;
  return best.cost <= now + eagerness(table) ? best.play : null;
}

/** The most plays to simulate. */
const MOST_OPTIONS = 6;
/**
 * How much the simple rules count beside the simulation: for the play that they choose, and for the cost that they estimate
 * for each play.
 */
const TRUST = 0.1;
const TRUST_IN_COST = 0.1;

/** Simulates the most promising plays, and the pass. */
function simulate(
  table: Table,
  plays: readonly HintEntry[],
  habit: HintEntry | null,
  mayPass: boolean,
): HintEntry | null {
  const { view, temper } = table;
  const { toBeat, cards, wild } = view;
  if (habit && habit[0].length === cards.length) return habit;
  const costOf = toBeat ? followCost : leadCost;
  const ranked = plays
    .map((play) => {
      const rest = without(cards, play[0])!;
      return { play, rest, cost: costOf(table, play, rest) };
    })
    .sort((a, b) => a.cost - b.cost)
    .slice(0, MOST_OPTIONS);
  const pass = { play: null, rest: cards, cost: burden(cards, wild) + eagerness(table) };
  const options = mayPass ? [...ranked, pass] : ranked;
  const best = foresee(
    view,
    options.map(({ play, rest, cost }) => ({
      tzz: play?.[1] ?? 0,
      rest,
      merit: (play?.[1] === habit?.[1] ? TRUST : 0) - TRUST_IN_COST * cost,
    })),
    temper.insight,
  );
  return options[best]!.play;
}

/** Opponents with this many cards may win soon. */
const FEW_CARDS = 10;
/** Plays with up to this many cards are not worth a bomb. */
const SMALL_PLAY = 5;

/** Whether the play is a bomb, or breaks one up. */
export const spendsBomb = (hand: readonly CardCode[], wild: readonly number[], [cards, tzz]: HintEntry): boolean =>
  isBomb(tzz) || shapeOf(without(hand, cards)!, wild).bombs < shapeOf(hand, wild).bombs;

/**
 * Whether a peasant has to play to avoid a spring, which doubles the loss. Bombs double it as well, so they are saved while
 * the landlord is far from winning.
 */
function mustPlay({ seat, landlord, played, counts, cards, wild }: SeatView, plays: readonly HintEntry[]): boolean {
  if (landlord === NOBODY || seat === landlord) return false;
  if (played.some((times, other) => other !== landlord && times > 0)) return false;
  return plays.some((play) => counts[landlord]! <= FEW_CARDS || !spendsBomb(cards, wild, play));
}

/**
 * Whether a bomb would be wasted: on a small play, while no opponent is close to winning and it doesn't bring the bot close
 * either. In the blood game bombs earn money and are never wasted.
 */
function isSquandered(view: SeatView, [cards, tzz]: HintEntry): boolean {
  const { toBeat, wild, landlord } = view;
  if (landlord === NOBODY || !isBomb(tzz) || isBomb(toBeat!.tzz)) return false;
  if (toBeat!.cards.length > SMALL_PLAY || dangerIn(view) <= FEW_CARDS) return false;
  return shapeOf(without(view.cards, cards)!, wild).turns > 3;
}

/**
 * The plays from the client's hints. Those keep pairs together, so against an opponent with one card the highest single is
 * added.
 */
function offersTo(view: SeatView): HintEntry[] {
  const { toBeat, rules, cards, wild } = view;
  const plays = rules.getAllHintCards(cards, toBeat?.tzz ?? 0, !toBeat, wild);
  if (!toBeat || dangerIn(view) > 1) return plays;
  const highest = cards.slice(0, 1);
  const tzz = rules.getFeature(highest);
  const isNew = rules.compareTzz(tzz, toBeat.tzz) === 1 && plays.every(([, one]) => one !== tzz);
  return isNew ? [...plays, [highest, tzz]] : plays;
}

/** Whether this play wins: only a bomb can beat it, and all other cards can go at once. Or the partner can win after it. */
function isSure(view: SeatView, [played, tzz]: HintEntry): boolean {
  const { cards, rules, unseen, toBeat, wild, landlord } = view;
  const rest = without(cards, played)!;
  if (rest.length === 0) return true;
  if (landlord === NOBODY) return false;
  const kind = kindOf(tzz);
  const others = othersIn(view);
  if (!toBeat && kind === Kind.single && partnerNextIn(view) === 1) {
    return others.every((some, figure) => some === 0 || figure > figureIn(tzz));
  }
  if (rules.getFeature(rest) === 0) return false;
  if (kind === Kind.jokers) return true;
  const isQuad = kind === Kind.bomb;
  if (isQuad ? others[LITTLE_JOKER]! + others[BIG_JOKER]! > 1 : kind > Kind.trioWithPair) return false;
  const size = isQuad ? 4 : Math.min(kind, 3);
  const wilds = unseen.filter((figure) => wild.includes(figure)).length;
  return others.every((some, figure) => some === 0 || some + wilds < size || figure <= figureIn(tzz));
}

/** Whether the play is a single or a pair that belongs to no larger group. */
const isLoose = ({ cards, wild }: SeatView, [played, tzz]: HintEntry): boolean =>
  kindOf(tzz) <= Kind.pair &&
  figureIn(tzz) <= KING &&
  shapeOf(without(cards, played)!, wild).turns < shapeOf(cards, wild).turns;

/**
 * Whether a pass would let an opponent win, or let the landlord lead again although a loose card could prevent it. Bombs are
 * not used for this.
 */
function mustAnswer(view: SeatView, plays: readonly HintEntry[]): boolean {
  const { seat, counts, landlord, toBeat, cards, wild } = view;
  if (!toBeat || landlord === NOBODY) return false;
  const answers = plays.filter((play) => !spendsBomb(cards, wild, play));
  if (isPartner(view, seat, toBeat.seat)) return false;
  const next = (seat + 1) % counts.length;
  if (seat === landlord) {
    const isBeset = counts[toBeat.seat] === 1 || (toBeat.cards.length === 1 && counts[next] === 1);
    return isBeset && answers.length > 0;
  }
  return next === landlord && answers.some((play) => counts[landlord] === 1 || isLoose(view, play));
}

/** With this many cards left the landlord must be stopped at any price. */
const ALMOST_OUT = 5;

/**
 * Whether the play wastes twos or jokers while nobody is close to winning: beside a trio, on a low card, or as a lead. Of
 * two jokers the little one is played first.
 */
function isFoolish(view: SeatView, [cards, tzz]: HintEntry): boolean {
  const { toBeat, wild } = view;
  const figure = figureIn(tzz);
  const kind = kindOf(tzz);
  const isSingle = kind === Kind.single;
  if (isSingle && figure === BIG_JOKER && view.cards.some((card) => figureOf(card) === LITTLE_JOKER)) return true;
  if (isBomb(tzz) || dangerIn(view) <= ALMOST_OUT || shapeOf(without(view.cards, cards)!, wild).turns < 3) return false;
  // Four of a kind are worth more as a bomb.
  if (!toBeat && (kind === Kind.fourWithSingles || kind === Kind.fourWithPairs)) return true;
  if (kind > Kind.trio)
    return figure < TWO && cards.some((card) => figureOf(card) >= TWO && !wild.includes(figureOf(card)));
  return toBeat ? figure > TWO && figureIn(toBeat.tzz) < QUEEN : figure >= TWO;
}

/** The plays to choose from if the bot must not pass; null if it can. */
function answersAmong(view: SeatView, plays: readonly HintEntry[]): readonly HintEntry[] | null {
  const wise = plays.filter((play) => !isFoolish(view, play));
  const barriers = barriersAmong(view, wise.length > 0 ? wise : plays);
  if (barriers.length > 0) return barriers;
  return [wise, plays].find((some) => mustPlay(view, some) || mustAnswer(view, some)) ?? null;
}

/** The plays to choose from, and whether to consider a pass. */
function choicesOf(view: SeatView): { plays: readonly HintEntry[]; mayPass: boolean } {
  const { toBeat, seat } = view;
  const offers = offersTo(view);
  const sure = offers.find((play) => isSure(view, play));
  if (sure) return { plays: [sure], mayPass: false };
  const fit = toBeat ? offers.filter((play) => !isSquandered(view, play)) : offers;
  const answers = answersAmong(view, fit);
  if (answers) return { plays: answers, mayPass: false };
  const wise = fit.filter((play) => !isFoolish(view, play));
  if (!toBeat) return { plays: wise.length > 0 ? wise : fit, mayPass: false };
  const isFree = !isPartner(view, seat, toBeat.seat) || isLastChance(view);
  return { plays: isFree ? wise : wise.filter((play) => mayBeatPartner(view, play)), mayPass: true };
}

/** Whether a peasant should beat the partner: to win, to block the landlord, or with a low card that costs nothing. */
function mayOvertake(view: SeatView, play: HintEntry): boolean {
  const { seat, counts, landlord, toBeat } = view;
  if (mayBeatPartner(view, play)) return true;
  const [, tzz] = play;
  const isClose = counts[landlord]! <= ALMOST_OUT;
  if (kindOf(tzz) > Kind.pair || figureIn(toBeat!.tzz) > (isClose ? KING : QUEEN)) return false;
  if ((seat + 1) % counts.length === landlord) return isClose || figureIn(tzz) <= ACE;
  return figureIn(tzz) < QUEEN && counts[toBeat!.seat]! > 2;
}

/**
 * Plays whose rated chance is this close to the best one are simulated. The second number is the weight of that chance
 * beside the simulation.
 */
const CLOSE_CHANCE = 0.1;
const TRUST_IN_JUDGE = 4;
/** The chance lost by leading a part of a larger group. */
const BREAKING_COST = 0.075;

/** Simulates the plays that the neural network rates best, except those that hurt the partner. */
function followJudges(view: SeatView, { insight }: Temper): HintEntry | null {
  const { seat, toBeat, cards, wild } = view;
  const isPartners = toBeat !== null && isPartner(view, seat, toBeat.seat) && !isLastChance(view);
  const all = opinionsOf(view).filter(({ play }) => !play || !isPartners || mayOvertake(view, play));
  const plays = all.flatMap(({ play }) => (play ? [play] : []));
  const sure = plays.find((play) => isSure(view, play));
  if (sure) return sure;
  const answers = answersAmong(view, plays);
  const fit = all.filter(({ play }) => (answers ? play && answers.includes(play) : !play || !isFoolish(view, play)));
  const { turns } = shapeOf(cards, wild);
  const rated = (fit.length > 0 ? fit : all).map(({ play, rest, chance }) => {
    const broken = toBeat ? 0 : Math.max(0, shapeOf(rest, wild).turns + 1 - turns);
    return { play, rest, chance: chance - BREAKING_COST * broken };
  });
  const least = Math.max(...rated.map(({ chance }) => chance)) - CLOSE_CHANCE;
  const near = rated.filter(({ chance }) => chance >= least).sort((a, b) => b.chance - a.chance);
  const options = near
    .slice(0, MOST_OPTIONS)
    .map(({ play, rest, chance }) => ({ tzz: play?.[1] ?? 0, rest, merit: TRUST_IN_JUDGE * chance }));
  return near[foresee(view, options, insight)]!.play;
}

/** Follows simple rules and simulates the most promising plays. */
function followHabits(view: SeatView, temper: Temper): HintEntry | null {
  const { plays, mayPass } = choicesOf(view);
  const table = lookAround(view, temper);
  const habit = view.toBeat ? follow(table, plays, mayPass) : lead(table, plays);
  return temper.insight > 0 && canForesee(view) ? simulate(table, plays, habit, mayPass) : habit;
}

function play(view: SeatView, temper: Temper): Act {
  const choice = temper.insight >= LEARNED && isJudged(view) ? followJudges(view, temper) : followHabits(view, temper);
  return { kind: 'play', cards: [...(choice?.[0] ?? [])], ...(choice && { tzz: choice[1] }) };
}

/** The decision of a bot in this seat, which has to act. */
export function decide(hand: Hand, seat: Seat, temper: Temper): Act {
  const { stage, broke } = hand.state;
  if (broke === seat) return { kind: 'giveUp' };
  const view = viewOf(hand, seat);
  if (stage === 'bid') return bid(view, temper);
  return stage === 'double' ? double(view, temper) : play(view, temper);
}

/** The move of a player who misses the time limit for a bid or a doubling: neither. */
export const refuse = ({ state }: Hand): Act =>
  state.stage === 'bid' ? { kind: 'bid', yes: false } : { kind: 'double', level: 0 };
