// How computer players decide. They bid by their hand, help their partner and keep their bombs for when it counts.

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
  /** -1 careful to 1 daring: bids, doubles and beats sooner. */
  daring: number;
  /** 0 to 1: how long bombs are kept. */
  thrift: number;
  /** Factor of the time to think. */
  pace: number;
  /** How thoroughly choices are thought through to the end; 0 goes by habit. */
  insight: number;
}

/** Whoever has this much insight has also learned to judge a hand. Players in the cheapest rooms have less. */
export const LEARNED = 30;

export const CALM: Temper = { daring: 0, thrift: 0.5, pace: 1, insight: 40 };

/** Low is good: plays still to make, less what the hand can win back. */
function burden(cards: readonly CardCode[], wild: readonly number[]): number {
  if (cards.length === 0) return -10;
  const { turns, bombs, control } = shapeOf(cards, wild);
  return turns - 0.9 * bombs - 0.45 * control;
}

/** What a hand is worth before the play. High cards and bombs decide it, and hardly how many plays it takes. */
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
  /** Cards of the opponent who holds fewest. */
  danger: number;
  /** How many cards the next player holds when it is the partner; else 0. */
  partnerNext: number;
  /** What it is worth to keep a bomb: less with more of them. */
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
  return near + temper.daring * 0.3 + (view.pattern === GamePattern.BLOOD ? 0.5 : 0);
}

const followCost = ({ view, bombWorth }: Table, [, tzz]: HintEntry, rest: readonly CardCode[]): number =>
  burden(rest, view.wild) + (isBomb(tzz) ? bombWorth : 0) + 0.01 * figureIn(tzz);

/** The landlord plays next and may go out over the partner's play. */
function isLastChance({ seat, counts, landlord, toBeat, highest }: SeatView): boolean {
  const next = (seat + 1) % counts.length;
  return next === landlord && counts[next] === toBeat!.cards.length && figureIn(toBeat!.tzz) < highest;
}

/** An opponent may go out over a low single. The partner's last card may need one, too. */
function mustBar(view: SeatView): boolean {
  const { toBeat } = view;
  return toBeat ? toBeat.cards.length === 1 && isLastChance(view) : dangerIn(view) === 1 && partnerNextIn(view) !== 1;
}

/** What bars an opponent's last card: anything but a single that another one beats, or the highest of the hand. */
const isBarrier = (view: SeatView, [cards]: HintEntry): boolean =>
  cards.length > 1 || figureOf(cards[0]!) >= Math.min(view.highest, figureOf(view.cards[0]!));

/** Whether this card, over the partner's, stops one that the landlord may hold. What he took up lies open. */
function stopsMore({ toBeat, counts, landlord, unseen, bottom }: SeatView, [cards]: HintEntry): boolean {
  const held = bottom.length === counts[landlord] ? bottom : unseen;
  return cards.length === 1 && held.some((one) => one > figureIn(toBeat!.tzz) && one <= figureOf(cards[0]!));
}

/** Against a last card whole groups are led first, and singles that nobody beats. */
function safestOf({ cards, wild, highest }: SeatView, barriers: HintEntry[]): HintEntry[] {
  const isGroup = (play: HintEntry): boolean => play[0].length > 1 && !spendsBomb(cards, wild, play);
  if (!barriers.some(isGroup)) return barriers;
  return barriers.filter((play) => isGroup(play) || figureIn(play[1]) >= highest);
}

/** How many cards of each figure the others hold. */
const othersIn = ({ unseen, bottom }: SeatView): Counts =>
  countsOf([...unseen, ...bottom].map((figure) => figure * 10));

/** Over a partner's pair: those that stop one with which the landlord may go out. */
function pairsThatStop(view: SeatView, plays: readonly HintEntry[]): HintEntry[] {
  const { cards, wild, toBeat } = view;
  const others = othersIn(view);
  return plays.filter(
    (play) =>
      !spendsBomb(cards, wild, play) &&
      others.some((some, figure) => some > 1 && figure > figureIn(toBeat!.tzz) && figure <= figureIn(play[1])),
  );
}

/** The plays that an opponent's last cards leave. None: the choice is free, also to leave it to the partner. */
function barriersAmong(view: SeatView, plays: readonly HintEntry[]): HintEntry[] {
  const { seat, toBeat } = view;
  const barriers = mustBar(view) ? plays.filter((play) => isBarrier(view, play)) : [];
  if (!toBeat) return safestOf(view, barriers);
  const isPartners = isPartner(view, seat, toBeat.seat);
  if (isPartners && kindOf(toBeat.tzz) === Kind.pair) return isLastChance(view) ? pairsThatStop(view, plays) : [];
  const isFree = isPartners && !barriers.some((play) => stopsMore(view, play));
  return isFree ? [] : barriers;
}

/** A partner is beaten to win with this turn or the next one, or with a small card that bars the landlord's way. */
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

/** Plays that are worth a thought. */
const MOST_OPTIONS = 6;
/** What habit is worth beside foresight: its own choice, and what it reckons that each play costs. */
const TRUST = 0.1;
const TRUST_IN_COST = 0.1;

/** Thinks the likeliest plays through, and the pass. */
function think(table: Table, plays: readonly HintEntry[], habit: HintEntry | null, mayPass: boolean): HintEntry | null {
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

/** So few cards may go at once, or nearly. */
const FEW = 10;
/** Cards of plays that are not worth a bomb. */
const SMALL = 5;

/** Whether a play is a bomb, or breaks one up. */
export const spendsBomb = (hand: readonly CardCode[], wild: readonly number[], [cards, tzz]: HintEntry): boolean =>
  isBomb(tzz) || shapeOf(without(hand, cards)!, wild).bombs < shapeOf(hand, wild).bombs;

/**
 * The landlord may go out before a farmer has played a card. That costs twice as much, and so does a bomb against it: none
 * is spent while he is far from it.
 */
function mustPlay({ seat, landlord, played, counts, cards, wild }: SeatView, plays: readonly HintEntry[]): boolean {
  if (landlord === NOBODY || seat === landlord) return false;
  if (played.some((times, other) => other !== landlord && times > 0)) return false;
  return plays.some((play) => counts[landlord]! <= FEW || !spendsBomb(cards, wild, play));
}

/**
 * Nobody spends a bomb on a small play while all opponents are far from going out, unless it brings him close to it. In the
 * blood game it earns money.
 */
function isSquandered(view: SeatView, [cards, tzz]: HintEntry): boolean {
  const { toBeat, wild, landlord } = view;
  if (landlord === NOBODY || !isBomb(tzz) || isBomb(toBeat!.tzz)) return false;
  if (toBeat!.cards.length > SMALL || dangerIn(view) <= FEW) return false;
  return shapeOf(without(view.cards, cards)!, wild).turns > 3;
}

/** What the hints offer. They keep pairs together; against a last card the highest one may be taken out of its pair. */
function offersTo(view: SeatView): HintEntry[] {
  const { toBeat, rules, cards, wild } = view;
  const plays = rules.getAllHintCards(cards, toBeat?.tzz ?? 0, !toBeat, wild);
  if (!toBeat || dangerIn(view) > 1) return plays;
  const highest = cards.slice(0, 1);
  const tzz = rules.getFeature(highest);
  const isNew = rules.compareTzz(tzz, toBeat.tzz) === 1 && plays.every(([, one]) => one !== tzz);
  return isNew ? [...plays, [highest, tzz]] : plays;
}

/** The hand is won: only a bomb beats this, and what stays goes at once. Or the partner goes out over it. */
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

/** A single or a pair that is part of nothing else. */
const isLoose = ({ cards, wild }: SeatView, [played, tzz]: HintEntry): boolean =>
  kindOf(tzz) <= Kind.pair &&
  figureIn(tzz) <= KING &&
  shapeOf(without(cards, played)!, wild).turns < shapeOf(cards, wild).turns;

/**
 * After a pass an opponent goes out, or the landlord leads again though a loose card would stop him. Bombs are not asked
 * for.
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

/** A landlord with so few cards is stopped at any price. */
const CLOSE = 5;

/**
 * Twos and jokers are not thrown away while the end is far: not beside a trio, on a low card or as a lead. Of two jokers
 * the little one goes first.
 */
function isFoolish(view: SeatView, [cards, tzz]: HintEntry): boolean {
  const { toBeat, wild } = view;
  const figure = figureIn(tzz);
  const kind = kindOf(tzz);
  const isSingle = kind === Kind.single;
  if (isSingle && figure === BIG_JOKER && view.cards.some((card) => figureOf(card) === LITTLE_JOKER)) return true;
  if (isBomb(tzz) || dangerIn(view) <= CLOSE || shapeOf(without(view.cards, cards)!, wild).turns < 3) return false;
  // Four cards of a kind are worth more as a bomb.
  if (!toBeat && (kind === Kind.fourWithSingles || kind === Kind.fourWithPairs)) return true;
  if (kind > Kind.trio)
    return figure < TWO && cards.some((card) => figureOf(card) >= TWO && !wild.includes(figureOf(card)));
  return toBeat ? figure > TWO && figureIn(toBeat.tzz) < QUEEN : figure >= TWO;
}

/** What is left to choose from when a pass is out of the question; null when it is not. */
function answersAmong(view: SeatView, plays: readonly HintEntry[]): readonly HintEntry[] | null {
  const wise = plays.filter((play) => !isFoolish(view, play));
  const barriers = barriersAmong(view, wise.length > 0 ? wise : plays);
  if (barriers.length > 0) return barriers;
  return [wise, plays].find((some) => mustPlay(view, some) || mustAnswer(view, some)) ?? null;
}

/** The plays to choose from, and whether a pass is one more choice. */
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

/** A farmer takes a trick from his partner to win, to bar the landlord's way, or with a low card that slips along. */
function mayOvertake(view: SeatView, play: HintEntry): boolean {
  const { seat, counts, landlord, toBeat } = view;
  if (mayBeatPartner(view, play)) return true;
  const [, tzz] = play;
  const isClose = counts[landlord]! <= CLOSE;
  if (kindOf(tzz) > Kind.pair || figureIn(toBeat!.tzz) > (isClose ? KING : QUEEN)) return false;
  if ((seat + 1) % counts.length === landlord) return isClose || figureIn(tzz) <= ACE;
  return figureIn(tzz) < QUEEN && counts[toBeat!.seat]! > 2;
}

/** How far behind the best play another one may be to be thought through, and what a sure win counts beside foresight. */
const NEAR = 0.1;
const TRUST_IN_JUDGE = 4;
/** What it costs to lead a part of something larger, as a chance. */
const BREAKING = 0.075;

/** Thinks through what the judges like best, as far as no partner minds it. */
function heed(view: SeatView, { insight }: Temper): HintEntry | null {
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
    return { play, rest, chance: chance - BREAKING * broken };
  });
  const least = Math.max(...rated.map(({ chance }) => chance)) - NEAR;
  const near = rated.filter(({ chance }) => chance >= least).sort((a, b) => b.chance - a.chance);
  const options = near
    .slice(0, MOST_OPTIONS)
    .map(({ play, rest, chance }) => ({ tzz: play?.[1] ?? 0, rest, merit: TRUST_IN_JUDGE * chance }));
  return near[foresee(view, options, insight)]!.play;
}

/** Goes by habit, and thinks the likeliest plays through. */
function reckon(view: SeatView, temper: Temper): HintEntry | null {
  const { plays, mayPass } = choicesOf(view);
  const table = lookAround(view, temper);
  const habit = view.toBeat ? follow(table, plays, mayPass) : lead(table, plays);
  return temper.insight > 0 && canForesee(view) ? think(table, plays, habit, mayPass) : habit;
}

function play(view: SeatView, temper: Temper): Act {
  const choice = temper.insight >= LEARNED && isJudged(view) ? heed(view, temper) : reckon(view, temper);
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
