import type { MessageFields } from '#protocol/messages.ts';
import type { Player } from '../player.ts';
import { giveBackProps } from '../tables/running.ts';
import { nameAt } from '../tables/sitters.ts';
import { sidOf } from '../tables/tell.ts';
import type { FriendTable } from './FriendTable.ts';

const Choice = { start: 0, agree: 1, refuse: 2 } as const;
const Result = { dissolved: 0, running: 1, refused: 2, lastHand: 3, none: 6, mayGo: 7 } as const;
/** Time to vote in seconds, and the bots' delay in milliseconds. */
const VOTE_SECONDS = 30;
const BOT_DELAY_MS = 2_000;
/** Out of three players. */
const MAJORITY = 2;
/** Milliseconds before a player can ask again in the same hand. */
const ASK_AGAIN_MS = 3 * 60_000;
/** After this many refusals in a series a player who soon asks again can leave alone. */
const MAX_REFUSALS = 3;

/** The vote on dissolving a friend room in the middle of its series. */
export class Vote {
  /** In the order in which they were cast. */
  private votes: { sid: number; state: number }[] = [];
  private deadline = 0;
  private stop: (() => void) | null = null;
  /** Player → the hand in which the last vote was refused, until when the refusal counts, and the number of refusals. */
  private readonly refused = new Map<number, { hand: number; until: number; times: number }>();

  constructor(private readonly table: FriendTable) {}

  private get isRunning(): boolean {
    return this.stop !== null;
  }

  /** Starting a vote counts as agreeing, also when another player has started one at the same time. */
  cast(player: Player, state: number): void {
    const { table } = this;
    const seat = table.seatOf(player.uid);
    if (this.hasVoted(player)) return this.tellTo(player);
    const starts = state === Choice.start && !this.isRunning;
    if (starts) {
      if (!table.isStarted) return;
      const isLast = table.state.phase === 'hand' && table.hands.length + 1 >= table.terms.pCount;
      if (isLast && table.terms.pCount > 1) return this.refuse(player, Result.lastHand);
      if (this.mayGo(player)) return table.letGo(player.uid);
      if (this.isRefused(player)) return this.refuse(player, Result.refused);
      this.begin();
    }
    if (!this.isRunning) return;
    this.add(seat, starts || state === Choice.refuse ? state : Choice.agree);
    // If no other player is connected, the bots answer at once and the room closes.
    if (table.players.some((other) => other.online && other !== player)) this.askLater();
    else this.askBots();
  }

  private askLater(): void {
    this.table.server.after(BOT_DELAY_MS, () => this.askBots());
  }

  /** The vote may have waited for a player who has just disconnected. */
  onAway(): void {
    if (this.isRunning) this.askLater();
  }

  private hasVoted({ uid }: Player): boolean {
    return this.isRunning && this.votes.some(({ sid }) => sid === sidOf(this.table.seatOf(uid)));
  }

  private lastRefusal({ uid }: Player) {
    const { server, players } = this.table;
    const last = this.refused.get(uid);
    const isAlone = !players.some((other) => other.online && other.uid !== uid);
    return last && !isAlone && server.clock.now() < last.until ? last : undefined;
  }

  /** Keeps players from being asked again and again during a hand. */
  private isRefused(player: Player): boolean {
    const { hands, state } = this.table;
    return state.phase === 'hand' && this.lastRefusal(player)?.hand === hands.length;
  }

  private mayGo(player: Player): boolean {
    return (this.lastRefusal(player)?.times ?? 0) >= MAX_REFUSALS;
  }

  /** Forgets the refusals of a player who has left the room. */
  forget(uid: number): void {
    this.refused.delete(uid);
  }

  private refuse(player: Player, retCode: number): void {
    player.push('nuvoRoom', 'S2C_VOTE_CLOSE_ROOM_RESULT', { retCode });
  }

  private begin(): void {
    const { server } = this.table;
    this.votes = [];
    this.deadline = server.clock.now() + VOTE_SECONDS * 1000;
    this.stop = server.after(VOTE_SECONDS * 1000, () => this.finish());
  }

  /**
   * Whether a vote is still missing. Players keep their time to vote through a short disconnect; those who have been away
   * for longer are not waited for.
   */
  private get isOpen(): boolean {
    const { table } = this;
    table.lookAround();
    return table.players.some((player) => !this.hasVoted(player) && !table.isGoneFor(player.uid, VOTE_SECONDS * 1000));
  }

  /** Lets the bots vote once all players have. They agree unless a player refuses. */
  private askBots(): void {
    if (!this.isRunning || this.isOpen) return;
    const state = this.votes.some((vote) => vote.state === Choice.refuse) ? Choice.refuse : Choice.agree;
    this.table.state.sitters.forEach((sitter, seat) => {
      if (sitter?.persona && this.isRunning) this.add(seat, state);
    });
    if (this.isRunning) this.finish();
  }

  private add(seat: number, state: number): void {
    const sid = sidOf(seat);
    if (this.votes.some((vote) => vote.sid === sid)) return;
    this.votes.push({ sid, state });
    this.table.tellAll('nuvoRoom', 'S2C_VOTE_CLOSE_ROOM', this.news);
    const refusals = this.votes.filter((vote) => vote.state === Choice.refuse).length;
    if (refusals >= MAJORITY || this.votes.length - refusals >= MAJORITY) this.finish();
  }

  private get news(): MessageFields<'nuvoRoom', 'S2C_VOTE_CLOSE_ROOM'> {
    const { sid } = this.votes[0]!;
    const time = Math.max(1, Math.ceil((this.deadline - this.table.server.clock.now()) / 1000));
    return { sid, name: nameAt(this.table, sid - 1), time, vtInfo: this.votes };
  }

  /**
   * Shows the running vote to a player who (re)joins. The client may also still show one that has ended meanwhile, so that
   * is cleared.
   */
  tellTo(player: Player, wasAway = false): void {
    if (this.isRunning) player.push('nuvoRoom', 'S2C_VOTE_CLOSE_ROOM', this.news);
    else if (wasAway) this.refuse(player, Result.none);
  }

  /**
   * The room is dissolved if two agree, or if nobody refuses and every connected player has voted.
   */
  private finish(): void {
    const { table } = this;
    table.lookAround();
    const agree = this.votes.filter(({ state }) => state !== Choice.refuse);
    const isSilent = table.players.some((player) => !this.hasVoted(player) && !table.isGoneFor(player.uid, 0));
    const agreed = agree.length >= MAJORITY || (agree.length === this.votes.length && !isSilent);
    this.end(agreed ? Result.dissolved : Result.refused);
    if (agreed) {
      this.refused.clear();
      for (const player of table.players) {
        const sid = sidOf(table.seatOf(player.uid));
        if (!agree.some((vote) => vote.sid === sid)) giveBackProps(player);
      }
      table.dissolve(true);
    } else this.rest();
  }

  private rest(): void {
    const { table } = this;
    const player = table.playerAt(this.votes[0]!.sid - 1);
    // The player may have left meanwhile.
    if (!player) return;
    const times = (this.refused.get(player.uid)?.times ?? 0) + 1;
    this.refused.set(player.uid, { hand: table.hands.length, until: table.server.clock.now() + ASK_AGAIN_MS, times });
    if (this.mayGo(player)) this.refuse(player, Result.mayGo);
  }

  /** The series has ended by itself. */
  cancel(): void {
    this.refused.clear();
    if (this.isRunning) this.end(Result.lastHand);
  }

  private end(retCode: number): void {
    this.stop?.();
    this.stop = null;
    this.table.tellAll('nuvoRoom', 'S2C_VOTE_CLOSE_ROOM_RESULT', { retCode });
  }
}
