// The tasks of a new player's first seven days of login.

export interface NoviceTask {
  id: number;
  kind: 'play' | 'win' | 'beans' | 'multiple';
  /** "?" is replaced by the target. */
  desc: string;
  target: number;
  gifts: readonly (readonly [item: number, count: number])[];
}

export const DAYS = 7;
/** Days until the tasks end, however often the player came. */
export const OPEN_FOR = 14;

const TEXTS: Record<NoviceTask['kind'], string> = {
  play: '完成?局对局',
  win: '赢得?局对局',
  beans: '累计赢得?游戏豆',
  multiple: '单局达到?倍',
};

type Row = readonly [kind: NoviceTask['kind'], target: number, ...gifts: (readonly [item: number, count: number])[]];

const ROWS: readonly (readonly Row[])[] = [
  [
    ['play', 3, [50, 50_000], [51, 2]],
    ['win', 1, [50, 80_000], [53, 1]],
    ['multiple', 6, [50, 50_000], [5, 5]],
  ],
  [
    ['play', 5, [50, 80_000], [51, 2]],
    ['win', 2, [50, 100_000], [52, 1]],
    ['multiple', 12, [50, 80_000], [5, 5]],
  ],
  [
    ['play', 6, [50, 100_000], [51, 3]],
    ['win', 3, [50, 150_000], [53, 2]],
    ['beans', 20_000, [50, 100_000], [5, 8]],
  ],
  [
    ['play', 8, [50, 120_000], [51, 3]],
    ['win', 4, [50, 180_000], [52, 2]],
    ['multiple', 24, [50, 120_000], [5, 8]],
  ],
  [
    ['play', 8, [50, 150_000], [53, 3]],
    ['win', 4, [50, 200_000], [104, 1]],
    ['beans', 100_000, [50, 150_000], [5, 10]],
  ],
  [
    ['play', 10, [50, 180_000], [51, 5]],
    ['win', 5, [50, 250_000], [52, 3]],
    ['multiple', 48, [50, 180_000], [5, 12]],
  ],
  [
    ['play', 12, [50, 300_000], [51, 5]],
    ['win', 6, [50, 500_000], [104, 2]],
    ['beans', 300_000, [50, 500_000], [5, 30]],
  ],
];

/** One list per day. */
export const NOVICE_TASKS: readonly (readonly NoviceTask[])[] = ROWS.map((tasks, day) =>
  tasks.map(([kind, target, ...gifts], index) => ({
    id: (day + 1) * 100 + index + 1,
    kind,
    desc: TEXTS[kind],
    target,
    gifts,
  })),
);
