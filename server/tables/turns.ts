// The time limits of a table. Bots act by these timers, and the server acts for players who are away or too late.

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
/** Seconds in which a player without money can get some before giving up. */
export const BROKE_SECONDS = 15;
/** Extra time in milliseconds for a play that the client sent at the last moment. */
const NETWORK_DELAY_MS = 1_000;
const AUTO_DELAY_MS = 900;
/** The least time in milliseconds before a bot acts, so that the phrase of the player before it can be heard. */
const MIN_BOT_MS = 700;
/** Milliseconds for the animation of a big play, and for the warning about a player's last cards, before a bot answers. */
const BIG_PLAY_MS = 900;
const WARNING_MS = 1_400;
const PARTNER_INSIGHT = 150;
/** The total insight of all bots. When hundreds play, each bot simulates less, so that the server stays fast. */
const TOTAL_INSIGHT = 15_000;
/** After this many milliseconds a bot may complain about a slow player. */
const COMPLAIN_AFTER_MS = 13_000;
/** How often the money of a player without any is checked, in milliseconds. */
const MONEY_CHECK_MS = 500;

export class Turns {
  private readonly clocks = new Map<Seat, () => void>();
  /** Since when each seat has to act, in milliseconds since 1970; 0 if it has not. */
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

  /** Starts the timers of the seats that have to act, and stops all others. */
  update(hand: Hand): void {
    const { acting } = hand;
    for (const seat of this.clocks.keys()) if (seat !== NOBODY && !acting.includes(seat)) this.stop(seat);
    for (const seat of acting) if (!this.clocks.has(seat)) this.run(seat, hand);
  }

  /** Starts or restarts the seat's timer. */
  run(seat: Seat, hand: Hand): void {
    const { persona, auto } = this.table.dealtIn[seat]!;
    this.since[seat] = this.table.server.clock.now();
    if (hand.state.broke === seat) return this.waitForMoney(seat, persona ? AUTO_DELAY_MS : BROKE_SECONDS * 1000);
    const time = auto ? AUTO_DELAY_MS : persona ? this.thinkingTime(persona, hand, seat) : allowedTime(hand, seat);
    const reveal = this.revealTime(hand);
    const act = () => this.actFor(seat, hand);
    if (persona || auto) this.start(seat, time + reveal, act);
    else this.waitFor(seat, time + reveal + NETWORK_DELAY_MS, act);
  }

  private revealTime({ state: { stage } }: Hand): number {
    return stage === 'double' ? gameOf(this.table.pattern).revealTime : 0;
  }

  /**
   * The remaining seconds on a seat's clock, for a player who reconnects. They must not reveal that the server plays there,
   * or that the seat can't beat the last play.
   */
  left(seat: Seat, own: Seat, hand: Hand): number {
    const since = this.since[seat];
    if (!since) return 0;
    const isBroke = hand.state.broke === seat;
    const time = isBroke
      ? BROKE_SECONDS * 1000
      : allowedTime(hand, seat === own ? own : NOBODY) + this.revealTime(hand);
    return Math.max(1, Math.ceil((since + time - this.table.server.clock.now()) / 1000));
  }

  /** Waits for a player; a bot may complain meanwhile. */
  private waitFor(seat: Seat, time: number, act: () => void): void {
    if (time <= COMPLAIN_AFTER_MS) return this.start(seat, time, act);
    this.start(seat, COMPLAIN_AFTER_MS, () => {
      hurry(this.table, seat);
      this.start(seat, time - COMPLAIN_AFTER_MS, act);
    });
  }

  isRunning(seat: Seat): boolean {
    return this.clocks.has(seat);
  }

  /** Mostly one or two seconds: less for a forced pass, more for a lead or after a big play. */
  private thinkingTime({ temper }: Persona, hand: Hand, seat: Seat): number {
    const { stage, toBeat } = hand.state;
    const isPlaying = stage === 'play';
    if (isPlaying && !canBeat(hand, seat)) return MIN_BOT_MS + this.table.chance(500) + showTime(hand);
    // All seats choose at once, and their phrases should not overlap.
    if (stage === 'double') return 500 + 900 * seat + this.table.chance(200);
    const thought = isPlaying && !toBeat ? 1_000 : 800;
    const pause = this.table.chance(12) === 0 ? 1_000 + this.table.chance(1_800) : 0;
    return Math.max(MIN_BOT_MS, (thought + this.table.chance(1_300)) * temper.pace) + pause + showTime(hand);
  }

  private waitForMoney(seat: Seat, left: number): void {
    this.start(seat, Math.min(left, MONEY_CHECK_MS), () => {
      if (this.table.countMoney()) return;
      if (left > MONEY_CHECK_MS) this.waitForMoney(seat, left - MONEY_CHECK_MS);
      else this.table.move({ seat, act: { kind: 'giveUp' } }, true);
    });
  }

  /** A bot that is a player's partner plays at full strength, as a careless one would spoil the game. */
  private temperOf(seat: Seat, { state: { landlord } }: Hand): mind.Temper {
    const { dealtIn } = this.table;
    const temper = dealtIn[seat]!.persona?.temper;
    const helps =
      landlord !== NOBODY &&
      seat !== landlord &&
      dealtIn.some((other, one) => one !== seat && one !== landlord && !other?.persona);
    const { insight, ...own } = temper ?? mind.CALM;
    const most = TOTAL_INSIGHT / matchmakers.get(this.table.server)!.crowd;
    return { ...own, insight: Math.min(temper && helps ? PARTNER_INSIGHT : insight, most) };
  }

  /** Acts for a bot, or for a player who is away or too late. */
  private actFor(seat: Seat, hand: Hand): void {
    const { persona, auto } = this.table.dealtIn[seat]!;
    const { stage } = hand.state;
    if (!persona && !auto && stage === 'play' && canBeat(hand, seat)) this.table.setAuto(seat, true);
    // The server never calls or doubles for a player, as it would cost the player money.
    const refuses = !persona && stage !== 'play';
    const act = refuses ? mind.refuse(hand) : mind.decide(hand, seat, this.temperOf(seat, hand));
    this.table.move({ seat, act }, !persona);
  }
}

function showTime({ state: { toBeat, hands, turn } }: Hand): number {
  if (!toBeat || (toBeat.seat + 1) % hands.length !== turn) return 0;
  const left = hands[toBeat.seat]!.length;
  if (left === 1 || left === 2) return WARNING_MS;
  return kindOf(toBeat.tzz) >= Kind.straight ? BIG_PLAY_MS : 0;
}

/** The seat's time limit; for `NOBODY` the longest one. */
function allowedTime(hand: Hand, seat: Seat): number {
  const { stage } = hand.state;
  if (stage === 'bid') return TIMES.jdz * 1000;
  // The client shows two more seconds for the doubling.
  if (stage === 'double') return (TIMES.double + 2) * 1000;
  return (seat === NOBODY || canBeat(hand, seat) ? TIMES.op : TIMES.op2) * 1000;
}

function canBeat(hand: Hand, seat: Seat): boolean {
  const { cards, toBeat, rules, wild } = viewOf(hand, seat);
  return !toBeat || rules.getAllHintCards(cards, toBeat.tzz, false, wild).length > 0;
}
