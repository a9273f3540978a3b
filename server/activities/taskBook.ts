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
  /** Replaces the rewards for players who already have them, as they are permanent skins. */
  again?: Good[];
  /** How far this hand advances the task. */
  counts?(hand: Hand): number;
}

interface Page {
  period: number;
  done: Record<number, number>;
  claimed: number[];
}

declare global {
  interface AccountSections {
    /** Progress of each activity's tasks in its current period. */
    taskBooks: Record<string, Page>;
  }
}

const rewardsFor = (player: Player, { rewards, again }: TaskRow): Good[] =>
  again && rewards.every(({ type = 0, id }) => owns(player, type, id)) ? again : rewards;

/**
 * The tasks of one activity. Each period starts over; completed tasks that were not claimed are sent by mail. `isOnce`: only
 * one of the rewards can be claimed.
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

  /** The task's rewards for this player. After the claim it keeps naming the same ones. */
  rewardsOf(player: Player, row: Row): Good[] {
    return this.isClaimed(player, row) ? row.rewards : rewardsFor(player, row);
  }

  /** Starts a new period if the last one is over, also for players who never open the page. */
  turn(player: Player): void {
    this.pageOf(player);
  }

  progress(player: Player, { id, target }: Row): number {
    return Math.min(target, this.pageOf(player).done[id] ?? 0);
  }

  isClaimed(player: Player, { id }: Row): boolean {
    return this.pageOf(player).claimed.includes(id);
  }

  /** Completed and not yet claimed. */
  isOpen(player: Player, row: Row): boolean {
    return this.progress(player, row) >= row.target && !this.isClaimed(player, row);
  }

  openRows(player: Player): Row[] {
    return this.rows.filter((row) => this.isOpen(player, row));
  }

  /** Returns whether the task advanced. */
  add(player: Player, row: Row, count: number): boolean {
    const before = this.progress(player, row);
    if (count <= 0 || before >= row.target) return false;
    this.pageOf(player).done[row.id] = before + count;
    return true;
  }

  /** Counts a hand for all tasks and returns those that advanced. */
  play(player: Player, hand: Hand): Row[] {
    return this.rows.filter((row) => row.counts && this.add(player, row, row.counts(hand)));
  }

  /** The rewards, or why the task can't be claimed. */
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
