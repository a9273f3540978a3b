// The clocks of a table: who has to act and until when. Computer players act by them, and so does the server for those
// who are away or too late.

import { gameOf } from '#protocol/games.ts';
import { hurry } from './chat.ts';
import type { Hand, Seat } from './hand.ts';
import { matchmakers } from './matchmakers.ts';
import * as mind from './mind.ts';
import { NOBODY } from './multiple.ts';
import type { Persona } from './persona.ts';
import type { Table } from './table.ts';
import { viewOf } from './view.ts';
import { Kind, kindOf } from './worth.ts';

/** Seconds for each step, as the client counts them. */
export const TIMES = { jdz: 10, double: 5, op: 20, op2: 5, prepareTime: 20, robotMatchtime: 5 };
/** Seconds in which a player without money gets some, or gives up. */
export const BROKE_TIME = 15;
/** A play that the player made in the last moment may still be on its way. */
const LATENESS = 1_000;
const AUTO_DELAY = 900;
/** The shortest time in which a computer player acts: the word of the one before it is to be heard. */
const PASS_TIME = 700;
/** What the table shows for a big play, or says of somebody's last cards, before there is an answer. */
const SHOW_TIME = 900;
const WARNING_TIME = 1_400;
const PARTNER_INSIGHT = 150;
/** What the company of all players may have together: each thinks less when hundreds play, or all would wait for it. */
const ALL_INSIGHT = 15_000;
/** How long the others wait without a word. */
const PATIENCE = 13_000;
/** How often the purse of a player without money is looked at. */
const PURSE_CHECK = 500;

export class Turns {
  private readonly clocks = new Map<Seat, () => void>();
  /** Since when a seat is asked to act, in milliseconds since 1970; 0 it is not. */
  private readonly since: number[];

  constructor(private readonly table: Table) {
    this.since = table.state.sitters.map(() => 0);
  }

  private start(seat: Seat, ms: number, work: () => void): void {
    this.clocks.get(seat)?.();
    const cancel = this.table.server.after(ms, () => {
      this.clocks.delete(seat);
      work();
    });
    this.clocks.set(seat, cancel);
  }

  stop(seat: Seat): void {
    this.clocks.get(seat)?.();
    this.clocks.delete(seat);
    if (seat !== NOBODY) this.since[seat] = 0;
  }

  stopAll(): void {
    for (const seat of this.clocks.keys()) this.stop(seat);
  }

  endDealLater(): void {
    const time = gameOf(this.table.pattern).dealTime;
    this.start(NOBODY, time, () => this.table.move({ seat: NOBODY, act: { kind: 'dealt' } }));
  }

  /** Every seat that has to act gets a clock, and no other keeps one. */
  update(hand: Hand): void {
    const { acting } = hand;
    for (const seat of this.clocks.keys()) if (seat !== NOBODY && !acting.includes(seat)) this.stop(seat);
    for (const seat of acting) if (!this.clocks.has(seat)) this.run(seat, hand);
  }

  /** Starts the seat's clock, anew when it was running. */
  run(seat: Seat, hand: Hand): void {
    const { persona, auto } = this.table.dealtIn[seat]!;
    this.since[seat] = this.table.server.clock.now();
    if (hand.state.broke === seat) return this.waitForMoney(seat, persona ? AUTO_DELAY : BROKE_TIME * 1000);
    const time = auto ? AUTO_DELAY : persona ? this.thinkingTime(persona, hand, seat) : allowedTime(hand, seat);
    const reveal = this.revealTime(hand);
    const act = () => this.actFor(seat, hand);
    if (persona || auto) this.start(seat, time + reveal, act);
    else this.waitFor(seat, time + reveal + LATENESS, act);
  }

  private revealTime({ state: { stage } }: Hand): number {
    return stage === 'double' ? gameOf(this.table.pattern).revealTime : 0;
  }

  /**
   * The seconds that the clock of a seat shows to a player who comes back. As for those who stayed, it tells nobody that
   * the computer plays there, or that nothing in another hand beats the last play.
   */
  left(seat: Seat, own: Seat, hand: Hand): number {
    const since = this.since[seat];
    if (!since) return 0;
    const isBroke = hand.state.broke === seat;
    const time = isBroke ? BROKE_TIME * 1000 : allowedTime(hand, seat === own ? own : NOBODY) + this.revealTime(hand);
    return Math.max(1, Math.ceil((since + time - this.table.server.clock.now()) / 1000));
  }

  /** Gives a player time, and the others a chance to grumble. */
  private waitFor(seat: Seat, time: number, act: () => void): void {
    if (time <= PATIENCE) return this.start(seat, time, act);
    this.start(seat, PATIENCE, () => {
      hurry(this.table, seat);
      this.start(seat, time - PATIENCE, act);
    });
  }

  isRunning(seat: Seat): boolean {
    return this.clocks.has(seat);
  }

  /** Mostly one or two seconds: less for a pass that nobody has to think about, more for a lead or after a big play. */
  private thinkingTime({ temper }: Persona, hand: Hand, seat: Seat): number {
    const { stage, toBeat } = hand.state;
    const isPlaying = stage === 'play';
    if (isPlaying && !canBeat(hand, seat)) return PASS_TIME + this.table.chance(500) + showTime(hand);
    // All choose at once; their words should not fall together.
    if (stage === 'double') return 500 + 900 * seat + this.table.chance(200);
    const thought = isPlaying && !toBeat ? 1_000 : 800;
    const pause = this.table.chance(12) === 0 ? 1_000 + this.table.chance(1_800) : 0;
    return Math.max(PASS_TIME, (thought + this.table.chance(1_300)) * temper.pace) + pause + showTime(hand);
  }

  private waitForMoney(seat: Seat, left: number): void {
    this.start(seat, Math.min(left, PURSE_CHECK), () => {
      if (this.table.countMoney()) return;
      if (left > PURSE_CHECK) this.waitForMoney(seat, left - PURSE_CHECK);
      else this.table.move({ seat, act: { kind: 'giveUp' } }, true);
    });
  }

  /** Whoever plays together with a player thinks hard: a careless partner spoils the game. */
  private temperOf(seat: Seat, { state: { landlord } }: Hand): mind.Temper {
    const { dealtIn } = this.table;
    const temper = dealtIn[seat]!.persona?.temper;
    const helps =
      landlord !== NOBODY &&
      seat !== landlord &&
      dealtIn.some((other, one) => one !== seat && one !== landlord && !other?.persona);
    const { insight, ...own } = temper ?? mind.CALM;
    const most = ALL_INSIGHT / matchmakers.get(this.table.server)!.crowd;
    return { ...own, insight: Math.min(temper && helps ? PARTNER_INSIGHT : insight, most) };
  }

  /** Acts for a computer player, or for a player who is away or let the time pass. */
  private actFor(seat: Seat, hand: Hand): void {
    const { persona, auto } = this.table.dealtIn[seat]!;
    const { stage } = hand.state;
    if (!persona && !auto && stage === 'play' && canBeat(hand, seat)) this.table.setAuto(seat, true);
    // Nobody calls or doubles for a player: it would be at his cost.
    const refuses = !persona && stage !== 'play';
    const act = refuses ? mind.refuse(hand) : mind.decide(hand, seat, this.temperOf(seat, hand));
    this.table.move({ seat, act }, !persona);
  }
}

function showTime({ state: { toBeat, hands, turn } }: Hand): number {
  if (!toBeat || (toBeat.seat + 1) % hands.length !== turn) return 0;
  const left = hands[toBeat.seat]!.length;
  if (left === 1 || left === 2) return WARNING_TIME;
  return kindOf(toBeat.tzz) >= Kind.straight ? SHOW_TIME : 0;
}

/** Of nobody: as long as a player may have at most. */
function allowedTime(hand: Hand, seat: Seat): number {
  const { stage } = hand.state;
  if (stage === 'bid') return TIMES.jdz * 1000;
  // The client adds two seconds to its doubling clock.
  if (stage === 'double') return (TIMES.double + 2) * 1000;
  return (seat === NOBODY || canBeat(hand, seat) ? TIMES.op : TIMES.op2) * 1000;
}

function canBeat(hand: Hand, seat: Seat): boolean {
  const { cards, toBeat, rules, wild } = viewOf(hand, seat);
  return !toBeat || rules.getAllHintCards(cards, toBeat.tzz, false, wild).length > 0;
}
