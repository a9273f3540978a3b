// The rules of one hand, from the deal to the settlement. Its state is plain data and changes only through moves, so the
// same moves always lead to the same result.

import { type Rules, rulesFor } from '#client/forServer/cards.ts';
import { type CardCode, type FeatureValue, FRIEND_ROOM, GamePattern } from '#protocol/cards.ts';
import { gameOf } from '#protocol/games.ts';
import { deal, seatsOf, type Deal } from './deal.ts';
import { holdsJokers, type House } from './house.ts';
import { BROKE, multipleOf, NOBODY } from './multiple.ts';
import { payBeaten, settle, type Settlement } from './settle.ts';
import { bombFactor, type BottomWorth, bottomWorth, isBomb, kindOf } from './worth.ts';

export interface HandOptions {
  pattern: number;
  seed: string;
  /** Base score. */
  bet: number;
  baseMultiple: number;
  /** What each seat pays to play. */
  fee: number;
  /** The most that one seat can win or lose; 0 for no limit. */
  cap: number;
  /** The money of each seat. */
  purses: number[];
  /** Fixed cards instead of shuffled ones. */
  cards?: Deal | undefined;
  /** House rules of a friend room. */
  house?: House | undefined;
  /** The multiplier of an open hand, by seat. */
  opens?: number[] | undefined;
  /** The money that a player who was broke needs to play on. With less, the player would go on without risk. */
  least?: number;
}

/** 0 to 3; -1 stands for nobody. */
export type Seat = number;
export type Stage = 'deal' | 'bid' | 'double' | 'play' | 'over';

/** The values of `act` in messages. */
export const Bid = { call: 0, noCall: 1, grab: 2, noGrab: 3 } as const;
export const NO_BID = -1;
/** -1 not chosen yet, 0 no doubling, 1 double, 2 super double. */
export type Doubling = -1 | 0 | 1 | 2;

export interface Play {
  seat: Seat;
  cards: CardCode[];
  /** 0 for a pass. */
  tzz: FeatureValue;
}

export type Act =
  /** The client has dealt the cards, and the bidding starts. Sent by the table, not by a seat. */
  | { kind: 'dealt' }
  /** `points`: in rooms where players bid points; must be higher than the last bid. */
  | { kind: 'bid'; yes: boolean; points?: number }
  | { kind: 'double'; level: 0 | 1 | 2 }
  | { kind: 'open' }
  /** No cards: a pass. `tzz` chooses between several readings of wild cards. */
  | { kind: 'play'; cards: CardCode[]; tzz?: FeatureValue }
  /** The seat's money has changed outside the hand. */
  | { kind: 'purse'; money: number }
  | { kind: 'giveUp' };

export interface Move {
  seat: Seat;
  act: Act;
}

/** Blood game: the payment for a beaten play, and the play that beat it. */
export interface Payment {
  from: Seat;
  to: Seat;
  money: number;
  tzz: FeatureValue;
}

/** The effects of a move, in order. */
export type Happening =
  | { what: 'dealt'; again: boolean }
  | { what: 'first'; seat: Seat }
  /** `candidate`: the landlord so far. `next`: who bids next, to grab or to call. */
  | { what: 'bid'; seat: Seat; bid: number; candidate: Seat; next: Seat; toGrab: boolean; points?: number }
  | { what: 'landlord'; seat: Seat }
  /** The multiple of each seat, and the factor of the change; 1 if that is no whole number. */
  | { what: 'factor'; multiples: number[]; changes: number[]; bottomKind?: number }
  | { what: 'double'; seat: Seat; level: number }
  | { what: 'open'; seat: Seat }
  | { what: 'lead'; seat: Seat }
  | { what: 'play'; play: Play; beaten: Play | null; ends: boolean }
  | ({ what: 'paid' } & Payment)
  | { what: 'broke'; seat: Seat }
  | { what: 'resumed'; seat: Seat }
  | { what: 'out'; seat: Seat; place: number }
  | { what: 'over'; settlement: Settlement };

export interface HandState extends Omit<HandOptions, 'cards'> {
  /** The money of each seat when the cards were dealt. */
  brought: readonly number[];
  /** How often the cards were dealt again because nobody called. */
  again: number;
  stage: Stage;
  hands: CardCode[][];
  bottom: CardCode[];
  wild: [sky: number, floor: number];
  first: Seat;
  /** The seat that acts next; nobody while all choose their doubling. */
  turn: Seat;
  landlord: Seat;
  caller: Seat;
  bids: number[];
  /** In rooms where players bid points: the highest bid, and each seat's bid. */
  points: number;
  scores: (number | null)[];
  doubling: Doubling[];
  open: boolean[];
  factors: { open: number; bid: number; bottom: number; bomb: number; spring: number };
  /** The play to beat; null when the next player leads. */
  toBeat: Play | null;
  /** The last play that was not a pass. */
  lastPlay: Play | null;
  /** The last play or pass of each seat. */
  lastPlays: (Play | null)[];
  /** How often each seat has played cards. */
  played: number[];
  /**
   * Blood game. `beatenInRow`: plays that each seat has beaten in a row. `pressure`: points for them. `places`: the order in
   * which seats went out, 0 while playing. `broke`: the seat without money that the hand waits for.
   */
  beatenInRow: number[];
  payments: Payment[];
  pressure: number[];
  places: number[];
  broke: Seat;
  /** Money won or lost so far. */
  changes: number[];
  settlement: Settlement | null;
}

/** After this many deals without a call the first bidder becomes the landlord. */
const MOST_DEALS = 3;
const OPEN_FACTOR = 4;

export class Hand {
  readonly state: HandState;
  readonly rules: Rules;
  readonly moves: Move[] = [];
  private happenings: Happening[] = [];

  constructor(readonly options: HandOptions) {
    const seats = seatsOf(options.pattern);
    const each = <T>(value: T): T[] => Array.from({ length: seats }, () => value);
    const { cards, ...rest } = options;
    this.state = {
      ...rest,
      purses: [...options.purses],
      brought: options.purses,
      again: 0,
      stage: 'deal',
      ...structuredClone(cards ?? deal(options.pattern, options.seed, 0, options.house)),
      turn: NOBODY,
      landlord: NOBODY,
      caller: NOBODY,
      bids: each(NO_BID),
      points: 0,
      scores: each<number | null>(null),
      doubling: each<Doubling>(-1),
      open: each(false),
      factors: { open: 1, bid: 1, bottom: 1, bomb: 1, spring: 1 },
      toBeat: null,
      lastPlay: null,
      lastPlays: each<Play | null>(null),
      played: each(0),
      beatenInRow: each(0),
      payments: [],
      pressure: each(0),
      places: each(0),
      broke: NOBODY,
      changes: each(0),
      settlement: null,
    };
    const { state } = this;
    this.rules = rulesFor({
      gamePattern: options.pattern,
      ...(options.house && { gametype: FRIEND_ROOM, readRoomObj: options.house.refuses }),
      get wildInfo() {
        return state.wild;
      },
    });
  }

  get seats(): number {
    return this.state.hands.length;
  }

  /** The seats that have to act now; several while all choose their doubling. */
  get acting(): Seat[] {
    const { stage, broke, doubling, turn } = this.state;
    if (broke !== NOBODY) return [broke];
    if (stage === 'double') return doubling.flatMap((choice, seat) => (choice === -1 ? [seat] : []));
    return turn === NOBODY ? [] : [turn];
  }

  get isBlood(): boolean {
    return this.state.pattern === GamePattern.BLOOD;
  }

  /** Whether the landlord is not decided yet. */
  get isBidding(): boolean {
    return this.state.stage === 'deal' || this.state.stage === 'bid';
  }

  /** Returns the effects, or null if the move is against the rules; the state is then unchanged. */
  apply(move: Move): Happening[] | null {
    this.happenings = [];
    if (this.state.stage === 'over' || !this.act(move)) return null;
    this.moves.push(structuredClone(move));
    return this.happenings;
  }

  private act({ seat, act }: Move): boolean {
    switch (act.kind) {
      case 'dealt':
        return this.endDeal();
      case 'bid':
        return this.state.house?.points ? this.bidPoints(seat, act) : this.bid(seat, act.yes);
      case 'double':
        return this.double(seat, act.level);
      case 'open':
        return this.openHand(seat);
      case 'play':
        return act.cards.length > 0 ? this.play(seat, act.cards, act.tzz) : this.pass(seat);
      case 'purse':
        return this.changePurse(seat, act.money);
      case 'giveUp':
        return this.giveUp(seat);
    }
  }

  private tell(happening: Happening): void {
    this.happenings.push(happening);
  }

  private endDeal(): boolean {
    const { state } = this;
    if (state.stage !== 'deal') return false;
    this.tell({ what: 'first', seat: state.first });
    state.stage = this.isBlood ? 'double' : 'bid';
    state.turn = this.isBlood ? NOBODY : state.first;
    return true;
  }

  /** In some friend rooms a player with both jokers has to bid. */
  private mustBid(seat: Seat): boolean {
    return this.state.house?.jokersBid === true && holdsJokers(this.state.hands[seat]!);
  }

  private bid(seat: Seat, wants: boolean): boolean {
    const { state } = this;
    if (state.stage !== 'bid' || state.turn !== seat) return false;
    const yes = wants || this.mustBid(seat);
    const isCall = state.caller === NOBODY;
    state.bids[seat] = isCall ? (yes ? Bid.call : Bid.noCall) : yes ? Bid.grab : Bid.noGrab;
    if (yes) state.landlord = seat;
    if (yes && isCall) state.caller = seat;
    state.turn = this.nextBidder(seat);
    const candidate = state.landlord;
    const nobody = candidate === NOBODY && state.turn === NOBODY;
    const toGrab = state.caller !== NOBODY;
    this.tell({ what: 'bid', seat, bid: state.bids[seat], candidate, next: state.turn, toGrab });
    if (yes && !isCall) this.multiply('bid', 2);
    if (state.turn === NOBODY) this.endBidding(nobody);
    return true;
  }

  /** Each seat bids once, and the highest number of points wins. */
  private bidPoints(seat: Seat, { yes, points = 0 }: { yes: boolean; points?: number }): boolean {
    const { state } = this;
    const most = state.house!.points;
    const next = state.points + 1;
    const wanted = yes ? points || next : 0;
    const bid = this.mustBid(seat) ? Math.max(wanted, next) : wanted;
    if (state.stage !== 'bid' || state.turn !== seat || bid > most || (bid > 0 && bid < next)) return false;
    state.bids[seat] = bid > 0 ? Bid.call : Bid.noCall;
    state.scores[seat] = bid;
    if (bid > 0) Object.assign(state, { points: bid, landlord: seat });
    state.turn = bid === most ? NOBODY : this.nextBidder(seat);
    const { landlord, turn } = state;
    this.tell({
      what: 'bid',
      seat,
      bid: state.bids[seat]!,
      candidate: landlord,
      next: turn,
      toGrab: false,
      points: bid,
    });
    if (turn === NOBODY) this.endBidding(landlord === NOBODY);
    return true;
  }

  /** If nobody called, the cards are dealt again, up to `MOST_DEALS` times. */
  private endBidding(nobody: boolean): void {
    const { state } = this;
    if (nobody && state.again + 1 < MOST_DEALS) this.dealAgain();
    else this.makeLandlord(nobody ? state.first : state.landlord);
  }

  /** The next seat to call or grab. The caller answers once more if another player has grabbed. */
  private nextBidder(seat: Seat): Seat {
    const { bids, caller, landlord } = this.state;
    for (let step = 1; step < this.seats; step++) {
      const next = (seat + step) % this.seats;
      if (bids[next] === NO_BID) return next;
    }
    const isContested = caller !== NOBODY && landlord !== caller && bids[caller] === Bid.call;
    return isContested ? caller : NOBODY;
  }

  private dealAgain(): void {
    const { state } = this;
    state.again++;
    Object.assign(state, deal(state.pattern, state.seed, state.again, state.house));
    state.stage = 'deal';
    state.bids.fill(NO_BID);
    state.scores.fill(null);
    state.open.fill(false);
    state.factors.open = 1;
    this.tell({ what: 'landlord', seat: NOBODY });
    this.tell({ what: 'dealt', again: true });
  }

  private makeLandlord(seat: Seat): void {
    const { state } = this;
    state.landlord = seat;
    state.hands[seat]!.push(...state.bottom);
    state.stage = 'double';
    this.tell({ what: 'landlord', seat });
    this.tellMultiples(this.multiples); // the landlord plays against several others
    if (state.points > 1) this.multiply('bid', state.points);
    const bottom = bottomWorth(state.bottom);
    if (bottom.factor > 1) this.multiply('bottom', bottom.factor, bottom);
  }

  private get multiples(): number[] {
    return this.state.hands.map((_, seat) => multipleOf(this.state, seat));
  }

  private multiply(part: keyof HandState['factors'], by: number, bottom?: BottomWorth): void {
    const before = this.multiples;
    this.state.factors[part] *= by;
    this.tellMultiples(before, bottom);
  }

  /** Tells the new multiples. The bottom cards' factor is reported in full, even if a limit cuts the multiple. */
  private tellMultiples(before: readonly number[], bottom?: BottomWorth): void {
    const { multiples } = this;
    const changes = multiples.map(
      (now, seat) => bottom?.factor ?? (now % before[seat]! === 0 ? now / before[seat]! : 1),
    );
    this.tell({ what: 'factor', multiples, changes, ...(bottom && { bottomKind: bottom.kind }) });
  }

  private double(seat: Seat, level: 0 | 1 | 2): boolean {
    const { state } = this;
    if (state.stage !== 'double' || state.doubling[seat] !== -1) return false;
    const before = this.multiples;
    state.doubling[seat] = level;
    this.tell({ what: 'double', seat, level });
    if (level > 0) this.tellMultiples(before);
    if (state.doubling.includes(-1)) return true;
    state.stage = 'play';
    state.turn = this.isBlood ? state.first : state.landlord;
    this.tell({ what: 'lead', seat: state.turn });
    return true;
  }

  private openHand(seat: Seat): boolean {
    const { state } = this;
    const { dealt, leading } = gameOf(state.pattern).opens;
    const isDealt = state.stage === 'deal' && dealt;
    const isFirstLead = state.stage === 'play' && state.turn === seat && !state.played.some((times) => times > 0);
    if (!(dealt || leading) || state.open[seat] || !(isDealt || isFirstLead)) return false;
    state.open[seat] = true;
    this.tell({ what: 'open', seat });
    // Only the first open hand raises the multiple.
    if (state.factors.open === 1) this.multiply('open', this.options.opens?.[seat] ?? OPEN_FACTOR);
    return true;
  }

  private pass(seat: Seat): boolean {
    const { state } = this;
    if (!this.isTurn(seat) || !state.toBeat) return false;
    const play: Play = { seat, cards: [], tzz: 0 };
    state.lastPlays[seat] = play;
    state.beatenInRow[seat] = 0;
    this.passTurn(seat);
    this.tell({ what: 'play', play, beaten: null, ends: false });
    return true;
  }

  private isTurn(seat: Seat): boolean {
    const { stage, turn, broke } = this.state;
    return stage === 'play' && turn === seat && broke === NOBODY;
  }

  private play(seat: Seat, cards: readonly CardCode[], wanted?: FeatureValue): boolean {
    const { state } = this;
    if (!this.isTurn(seat)) return false;
    const rest = without(state.hands[seat]!, cards);
    const tzz = rest && this.valueOf(cards, wanted);
    if (!rest || !tzz) return false;

    const beaten = state.toBeat;
    const play: Play = { seat, cards: [...cards], tzz };
    const isLast = rest.length === 0;
    state.hands[seat] = rest;
    state.toBeat = state.lastPlay = state.lastPlays[seat] = play;
    state.played[seat]!++;
    state.beatenInRow[seat] = beaten ? state.beatenInRow[seat]! + 1 : 0;
    const ends = isLast && (!this.isBlood || this.playing.length === 2);
    this.passTurn(seat);
    this.tell({ what: 'play', play, beaten, ends });
    if (isBomb(tzz) && !this.isBlood) this.multiply('bomb', bombFactor(tzz));
    if (this.isBlood) this.endBloodPlay(play, beaten, isLast);
    else if (isLast) this.finish();
    return true;
  }

  /** The value of the cards as a play that is allowed now; 0 if there is none. */
  private valueOf(cards: readonly CardCode[], wanted?: FeatureValue): FeatureValue {
    const last = this.state.toBeat?.tzz ?? 0;
    const tzz = this.rules.getFeature([...cards], kindOf(last));
    const others = wanted && wanted !== tzz ? this.rules.moreTypeSelect([...cards], kindOf(last), last) : [];
    const chosen = wanted && others.includes(wanted) ? wanted : tzz;
    return chosen > 0 && (last === 0 || this.rules.compareTzz(chosen, last) === 1) ? chosen : 0;
  }

  /** Seats that still play: neither out nor given up. */
  private get playing(): Seat[] {
    const { places } = this.state;
    return places.flatMap((place, seat) => (place === 0 ? [seat] : []));
  }

  private passTurn(from: Seat): void {
    const { state } = this;
    do state.turn = (state.turn + 1) % this.seats;
    while (state.places[state.turn]! > 0 && state.turn !== from);
    if (state.toBeat?.seat === state.turn) this.lead();
  }

  private lead(): void {
    this.state.toBeat = null;
  }

  private endBloodPlay(play: Play, beaten: Play | null, isLast: boolean): void {
    const { state } = this;
    if (beaten) {
      const paid = payBeaten(state, play, beaten.seat);
      const payment = { from: beaten.seat, to: play.seat, money: paid.money, tzz: play.tzz };
      if (paid.money > 0) {
        state.payments.push(payment);
        this.tell({ what: 'paid', ...payment });
      }
      if (paid.isBroke) state.broke = beaten.seat;
    }
    if (isLast) {
      this.leave(play.seat, state.places.filter((place) => place > 0 && place < BROKE).length + 1);
      this.lead();
      for (const seat of this.playing) state.lastPlays[seat] = null;
    }
    if (state.broke !== NOBODY && this.playing.length > 1) this.tell({ what: 'broke', seat: state.broke });
    else this.endBlood();
  }

  private leave(seat: Seat, place: number): void {
    this.state.places[seat] = place;
    this.tell({ what: 'out', seat, place });
  }

  private endBlood(): void {
    const { places } = this.state;
    const [left, another] = this.playing;
    if (another !== undefined) return;
    // Both other players have given up.
    if (left !== undefined && !places.includes(1)) places[left] = 1;
    this.finish();
  }

  private changePurse(seat: Seat, money: number): boolean {
    const { state } = this;
    if (!Number.isSafeInteger(money) || money < 0 || state.purses[seat] === undefined) return false;
    state.purses[seat] = money;
    if (state.broke === seat && money >= (state.least ?? 1)) {
      state.broke = NOBODY;
      this.tell({ what: 'resumed', seat: state.turn });
    }
    return true;
  }

  private giveUp(seat: Seat): boolean {
    const { state } = this;
    if (state.broke !== seat) return false;
    state.broke = NOBODY;
    this.leave(seat, BROKE);
    if (state.turn === seat) this.passTurn(seat);
    this.endBlood();
    return true;
  }

  private finish(): void {
    const { state } = this;
    if (isSpring(state)) this.multiply('spring', 2);
    state.stage = 'over';
    state.turn = NOBODY;
    state.settlement = settle(state);
    this.tell({ what: 'over', settlement: state.settlement });
  }
}

/** A spring doubles the result: the losing side never played, or the losing landlord only once. */
function isSpring({ pattern, landlord, played, hands }: HandState): boolean {
  if (pattern === GamePattern.BLOOD) return false;
  const peasants = played.filter((_, seat) => seat !== landlord);
  return hands[landlord]!.length === 0 ? peasants.every((times) => times === 0) : played[landlord] === 1;
}

/** The hand without these cards; null if it does not have them all. */
export function without(hand: readonly CardCode[], cards: readonly CardCode[]): CardCode[] | null {
  const rest = [...hand];
  for (const card of cards) {
    const at = rest.indexOf(card);
    if (at < 0) return null;
    rest.splice(at, 1);
  }
  return rest;
}
