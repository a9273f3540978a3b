import { award, type Good } from '../goods.ts';
import type { Happenings } from '../happenings.ts';
import type { Player } from '../player.ts';
import { owns } from '../wardrobe/worn.ts';
import type { Period } from './periods.ts';
import { sendOfActivity } from './rest.ts';

type Hand = Happenings['played'];

export interface TaskRow {
  id: number;
  text: string;
  target: number;
  rewards: Good[];
  /** In their place for who has them already: they are to wear, for ever. */
  again?: Good[];
  /** How far a hand brings it. */
  counts?(hand: Hand): number;
}

interface Page {
  period: number;
  done: Record<number, number>;
  claimed: number[];
}

declare global {
  interface AccountSections {
    /** What the player has done for the tasks of each activity, in its present period. */
    taskBooks: Record<string, Page>;
  }
}

const rewardsFor = (player: Player, { rewards, again }: TaskRow): Good[] =>
  again && rewards.every(({ type = 0, id }) => owns(player, type, id)) ? again : rewards;

/**
 * The tasks of one activity. Each period begins anew; what was earned in the last one and not taken comes by mail.
 * `isOnce`: only one of the rewards is to be had.
 */
export class TaskBook<Row extends TaskRow = TaskRow> {
  constructor(
    private readonly name: string,
    readonly rows: readonly Row[],
    readonly period: (time: number) => Period,
    private readonly isOnce = false,
  ) {}

  private pageOf(player: Player): Page {
    const books = player.data('taskBooks');
    const { number } = this.period(player.server.clock.now());
    const page = books[this.name];
    if (page?.period === number) return page;
    if (page) sendOfActivity(player, this.restOf(player, page));
    return (books[this.name] = { period: number, done: {}, claimed: [] });
  }

  private restOf(player: Player, { done, claimed }: Page): Good[] {
    const due = this.rows.filter(({ id, target }) => (done[id] ?? 0) >= target && !claimed.includes(id));
    const first = this.isOnce ? due.slice(0, claimed.length > 0 ? 0 : 1) : due;
    return first.flatMap((row) => rewardsFor(player, row));
  }

  /** What it brings this player. What he has taken stays as it was named. */
  rewardsOf(player: Player, row: Row): Good[] {
    return this.isClaimed(player, row) ? row.rewards : rewardsFor(player, row);
  }

  /** Looks whether a new period has begun, also for a player who never opens the page. */
  turn(player: Player): void {
    this.pageOf(player);
  }

  progress(player: Player, { id, target }: Row): number {
    return Math.min(target, this.pageOf(player).done[id] ?? 0);
  }

  isClaimed(player: Player, { id }: Row): boolean {
    return this.pageOf(player).claimed.includes(id);
  }

  /** Done, and its reward not taken yet. */
  isOpen(player: Player, row: Row): boolean {
    return this.progress(player, row) >= row.target && !this.isClaimed(player, row);
  }

  openRows(player: Player): Row[] {
    return this.rows.filter((row) => this.isOpen(player, row));
  }

  /** Answers whether the task has moved on. */
  add(player: Player, row: Row, count: number): boolean {
    const before = this.progress(player, row);
    if (count <= 0 || before >= row.target) return false;
    this.pageOf(player).done[row.id] = before + count;
    return true;
  }

  /** Counts a hand for all tasks; answers those that have moved on. */
  play(player: Player, hand: Hand): Row[] {
    return this.rows.filter((row) => row.counts && this.add(player, row, row.counts(hand)));
  }

  /** The rewards, or why there are none. */
  claim(player: Player, id: number): Good[] | 'missing' | 'unfinished' {
    const row = this.rows.find((one) => one.id === id);
    if (!row || this.isClaimed(player, row)) return 'missing';
    if (!this.isOpen(player, row)) return 'unfinished';
    const rewards = this.rewardsOf(player, row);
    this.pageOf(player).claimed.push(id);
    award(player, rewards);
    return rewards;
  }
}
