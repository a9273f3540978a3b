// Trains the bots: they play against themselves, sometimes try an unusual play, and learn from the result of each hand. They
// start from their current networks, or with FRESH from nothing. SECONDS sets how long, WORKERS on how many cores. `npm run
// compare-bots` shows whether they got better.

import { writeFileSync } from 'node:fs';
import { Worker, isMainThread, workerData } from 'node:worker_threads';
import { GamePattern } from '#protocol/cards.ts';
import { deal } from '../server/tables/deal.ts';
import { countsOf, total, type Counts } from '../server/tables/figures.ts';
import {
  BIAS,
  FIRST,
  Judge,
  LAST,
  MIDDLE,
  MIDDLE_BIAS,
  SECOND,
  SIZE,
  noteRefusal,
  type Refusals,
} from '../server/tables/judge.ts';
import { judges as taught, pack } from '../server/tables/judges.ts';
import { isBombing, playsOf, takeOut, type Sketch } from '../server/tables/plays.ts';
import { shapeOf } from '../server/tables/shape.ts';

const FILE = 'server/tables/judges.json';
const SECONDS = Number(process.env.SECONDS ?? 60);
const WORKERS = Number(process.env.WORKERS ?? 2);
/** The learning rate at the beginning and at the end. */
const RATE = Number(process.env.RATE ?? 0.01);
const LAST_RATE = Number(process.env.LAST_RATE ?? 0.0005);
/** How much the result of a hand counts, compared with the network's estimate one turn later. */
const RESULT_WEIGHT = 0.8;
/** How often a play is tried that does not seem the best (exploration). */
const EXPLORATION = 0.03;

/** How often a beginner plays on the other side, and how often it plays at random. */
const BEGINNERS = 0.5;
const CARELESS = 0.15;

/** One turn: the inputs for the chosen play, and the estimated chance of the best one. */
interface Turn {
  told: number[];
  chance: number;
}

/** Copies the weights to memory that all workers share. */
function shared(weights: Float64Array): Float64Array {
  const own = new Float64Array(new SharedArrayBuffer(SIZE * 8));
  own.set(weights);
  return own;
}

function untaught(): Float64Array {
  const scatter = (from: number, to: number, most: number): void => {
    for (let i = from; i < to; i++) net[i] = (Math.random() * 2 - 1) * most;
  };
  const net = new Float64Array(SIZE);
  scatter(0, BIAS, 0.2);
  scatter(MIDDLE, MIDDLE_BIAS, Math.sqrt(3 / FIRST));
  scatter(LAST, LAST + SECOND, 0.2);
  return net;
}

const blame = new Float64Array(SECOND);
const change = new Float64Array(FIRST);

/** Moves the weights a little towards the right answer. */
function learn(judge: Judge, told: readonly number[], answer: number, rate: number): void {
  const { net, first, second } = judge;
  first.set(net.subarray(BIAS, MIDDLE));
  judge.add(told, first);
  const error = rate * (answer - judge.conclude());
  net[LAST + SECOND]! += error;
  for (let k = 0; k < SECOND; k++) {
    blame[k] = second[k] === 0 ? 0 : error * net[LAST + k]!;
    net[LAST + k]! += error * second[k]!;
    net[MIDDLE_BIAS + k]! += blame[k]!;
  }
  for (let j = 0; j < FIRST; j++) {
    change[j] = 0;
    const value = first[j]!;
    if (value === 0) continue;
    const at = MIDDLE + j * SECOND;
    for (let k = 0; k < SECOND; k++) {
      change[j]! += blame[k]! * net[at + k]!;
      net[at + k]! += blame[k]! * value;
    }
    net[BIAS + j]! += change[j]!;
  }
  for (const fact of told) {
    const at = fact * FIRST;
    for (let j = 0; j < FIRST; j++) net[at + j]! += change[j]!;
  }
}

type Choice = Sketch | null;

/**
 * A beginner leads the group of its lowest card, beats opponents with the lowest play that can, and sometimes plays at
 * random.
 */
function beginnersChoice(hand: Counts, plays: readonly Choice[], aim: Sketch | null, isPartners: boolean): Choice {
  if (Math.random() < CARELESS) return plays[Math.floor(Math.random() * plays.length)]!;
  const [first] = plays;
  if (aim) return isPartners || !first || isBombing(first) ? null : first;
  const lowest = hand.findIndex((some) => some > 0);
  const isGroup = (play: Choice): boolean => play!.figure === lowest && play!.length === 1 && play!.wing === 0;
  return plays.findLast(isGroup) ?? first!;
}

/** The network's choice or, sometimes, an unusual play. */
function pupilsChoice(judge: Judge, hand: Counts, plays: readonly Choice[]): { play: Choice; turn: Turn } {
  const odd = Math.random() < EXPLORATION ? Math.floor(Math.random() * plays.length) : -1;
  let most = -1;
  let [chosen, told] = [0, judge.own];
  plays.forEach((play, index) => {
    const rest = [...hand];
    if (play) takeOut(rest, play);
    const chance = total(rest) === 0 ? 1 : judge.weigh(play, rest);
    if (index === odd || (odd < 0 && chance > most)) [chosen, told] = [index, judge.own];
    most = Math.max(most, chance);
  });
  return { play: plays[chosen]!, turn: { told: [...judge.common, ...told], chance: most } };
}

interface Hands {
  /** The landlord's hand first. */
  held: Counts[];
  bottom: Counts;
}

/** In half of the deals the landlord gets the best hand, otherwise a random one. */
function dealOut(): Hands {
  const { hands, bottom } = deal(GamePattern.CLASSIC, String(Math.random()), 0);
  const worth = hands.map((cards) => {
    const { turns, bombs, control } = shapeOf(cards);
    return 0.9 * bombs + 0.45 * control - turns;
  });
  const landlord = Math.random() < 0.5 ? worth.indexOf(Math.max(...worth)) : 0;
  const held = hands.map((_, seat) => countsOf([...hands[(landlord + seat) % 3]!, ...(seat === 0 ? bottom : [])]));
  return { held, bottom: countsOf(bottom) };
}

/** Plays a hand and learns from it. */
function practise(judges: readonly Judge[], rate: number): void {
  const { held, bottom } = dealOut();
  const turns: Turn[][] = [[], [], []];
  const refused: Refusals[] = [
    [0, 0],
    [0, 0],
    [0, 0],
  ];
  const beginners = Math.random() < BEGINNERS ? (Math.random() < 0.5 ? [0] : [1, 2]) : [];
  let aim: Sketch | null = null;
  let owner = 0;
  let seat = 0;
  while (true) {
    if (owner === seat) aim = null;
    const hand = held[seat]!;
    const next = (seat + 1) % 3;
    const previous = (seat + 2) % 3;
    const isPartners = aim !== null && seat > 0 && owner > 0;
    const plays: Choice[] = playsOf(hand, aim);
    if (aim) plays.push(null);
    let play: Choice;
    if (beginners.includes(seat)) play = beginnersChoice(hand, plays, aim, isPartners);
    else {
      const judge = judges[seat]!;
      judge.look({
        unseen: hand.map((_, figure) => held[next]![figure]! + held[previous]![figure]!),
        bottom: seat === 0 ? countsOf([]) : bottom,
        cards: [total(held[next]!), total(held[previous]!)],
        refused: [refused[next]!, refused[previous]!],
        aim,
        isNexts: owner === next,
      });
      const choice = pupilsChoice(judge, hand, plays);
      play = choice.play;
      turns[seat]!.push(choice.turn);
    }
    if (play) {
      takeOut(hand, play);
      [aim, owner] = [play, seat];
    } else if (aim!.length === 1 && !isPartners) noteRefusal(refused[seat]!, aim!);
    if (total(hand) === 0) break;
    if (seat === 0) hand.forEach((some, figure) => (bottom[figure] = Math.min(some, bottom[figure]!)));
    seat = next;
  }
  // The last turn is dropped: its hand was empty, so the network had no inputs.
  if (!beginners.includes(seat)) turns[seat]!.pop();
  judges.forEach((judge, one) => {
    let answer = (one === 0) === (seat === 0) ? 1 : 0;
    for (const { told, chance } of turns[one]!.reverse()) {
      learn(judge, told, answer, rate);
      answer = RESULT_WEIGHT * answer + (1 - RESULT_WEIGHT) * chance;
    }
  });
}

/** Trains until the time is up. Calls back after each minute with the number of hands so far. */
function study(nets: readonly Float64Array[], onMinute: (hands: number) => void): void {
  const judges = nets.map((net) => new Judge(net));
  const start = Date.now();
  let told = start;
  let hands = 0;
  for (let now = start; now < start + SECONDS * 1_000; now = Date.now()) {
    practise(judges, RATE * (LAST_RATE / RATE) ** ((now - start) / SECONDS / 1_000));
    hands++;
    if (now < told + 60_000) continue;
    told = now;
    onMinute(hands);
  }
}

if (isMainThread) {
  const nets = taught.map(({ net }) => shared(process.env.FRESH ? untaught() : net));
  const keep = (): void => writeFileSync(FILE, `${JSON.stringify(nets.map(pack), null, 2)}\n`);
  for (let i = 1; i < WORKERS; i++) new Worker(new URL(import.meta.url), { workerData: nets });
  study(nets, (hands) => {
    keep();
    console.log(`${hands * WORKERS} hands`);
  });
  keep();
} else study(workerData as Float64Array[], () => {});
