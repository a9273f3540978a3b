import type { MessageFields } from '../../client/protocol/messages.ts';
import type { Player } from '../player.ts';
import { nameAt } from '../tables/sitters.ts';
import { sidOf } from '../tables/tell.ts';
import type { FriendTable } from './FriendTable.ts';

const Choice = { start: 0, agree: 1, refuse: 2 } as const;
const Result = { dissolved: 0, running: 1, refused: 2, lastHand: 3, none: 6 } as const;
/** Seconds to vote, and milliseconds that computer players take. */
const TIME = 30;
const THOUGHT = 2_000;
/** Of three players. */
const ENOUGH = 2;

/** Asks whether a friend room is to be dissolved in the middle of its series. */
export class Vote {
  /** In the order of arrival. */
  private votes: { sid: number; state: number }[] = [];
  private deadline = 0;
  private stop: (() => void) | null = null;

  constructor(private readonly table: FriendTable) {}

  private get isRunning(): boolean {
    return this.stop !== null;
  }

  /** Whoever starts it agrees; so does who would start it while it runs. */
  cast(player: Player, state: number): void {
    const { table } = this;
    const seat = table.seatOf(player.uid);
    if (this.hasVoted(player)) return this.tellTo(player);
    const starts = state === Choice.start && !this.isRunning;
    if (starts) {
      if (!table.isStarted) return;
      const isLast = table.state.phase === 'hand' && table.hands.length + 1 >= table.terms.pCount;
      if (isLast && table.terms.pCount > 1) return this.refuse(player, Result.lastHand);
      this.begin();
    }
    if (!this.isRunning) return;
    this.add(seat, starts || state === Choice.refuse ? state : Choice.agree);
    // With nobody else there the room closes at once.
    if (table.players.some((other) => other.online && other !== player)) this.askLater();
    else this.askCompany();
  }

  private askLater(): void {
    this.table.server.after(THOUGHT, () => this.askCompany());
  }

  /** Somebody has gone who may have been asked. */
  onAway(): void {
    if (this.isRunning) this.askLater();
  }

  private hasVoted({ uid }: Player): boolean {
    return this.isRunning && this.votes.some(({ sid }) => sid === sidOf(this.table.seatOf(uid)));
  }

  private refuse(player: Player, retCode: number): void {
    player.push('nuvoRoom', 'S2C_VOTE_CLOSE_ROOM_RESULT', { retCode });
  }

  private begin(): void {
    const { server } = this.table;
    this.votes = [];
    this.deadline = server.clock.now() + TIME * 1000;
    this.stop = server.after(TIME * 1000, () => this.finish());
  }

  /** Computer players and friends who are away follow the others, and stay where somebody wants to stay. */
  private askCompany(): void {
    const { table } = this;
    if (!this.isRunning || table.players.some((player) => player.online && !this.hasVoted(player))) return;
    const state = this.votes.some((vote) => vote.state === Choice.refuse) ? Choice.refuse : Choice.agree;
    table.state.sitters.forEach((sitter, seat) => {
      if (sitter && this.isRunning) this.add(seat, state);
    });
  }

  private add(seat: number, state: number): void {
    const sid = sidOf(seat);
    if (this.votes.some((vote) => vote.sid === sid)) return;
    this.votes.push({ sid, state });
    this.table.tellAll('nuvoRoom', 'S2C_VOTE_CLOSE_ROOM', this.news);
    const refusals = this.votes.filter((vote) => vote.state === Choice.refuse).length;
    if (refusals >= ENOUGH || this.votes.length - refusals >= ENOUGH) this.finish();
  }

  private get news(): MessageFields<'nuvoRoom', 'S2C_VOTE_CLOSE_ROOM'> {
    const { sid } = this.votes[0]!;
    const time = Math.max(1, Math.ceil((this.deadline - this.table.server.clock.now()) / 1000));
    return { sid, name: nameAt(this.table, sid - 1), time, vtInfo: this.votes };
  }

  /** To whoever comes, or comes back: he may still see one that has ended meanwhile. */
  tellTo(player: Player, wasAway = false): void {
    if (this.isRunning) player.push('nuvoRoom', 'S2C_VOTE_CLOSE_ROOM', this.news);
    else if (wasAway) this.refuse(player, Result.none);
  }

  private finish(): void {
    const agreed = this.votes.filter(({ state }) => state !== Choice.refuse).length >= ENOUGH;
    this.end(agreed ? Result.dissolved : Result.refused);
    if (agreed) this.table.dissolve();
  }

  /** The series is over by itself. */
  cancel(): void {
    if (this.isRunning) this.end(Result.lastHand);
  }

  private end(retCode: number): void {
    this.stop?.();
    this.stop = null;
    this.table.tellAll('nuvoRoom', 'S2C_VOTE_CLOSE_ROOM_RESULT', { retCode });
  }
}
