interface Learner {
  lv: number;
  /** Total over all levels. */
  exp: number;
  levelDatas: ReadonlyMap<number, { needExp: number }>;
}

const SHORT = '道具数量不足';
const HIGHEST = '已达到当前最大等级';

/** The number of books that the player is about to use, and the resulting level. */
export class BookPlan {
  count = 0;
  /** Levels gained. */
  gain = 0;
  /** True if the highest level is reached, so more books would be wasted. */
  isMaxLv = false;

  /** `worth`: experience per book. */
  constructor(
    private readonly learner: Learner,
    readonly owned: number,
    private readonly worth: number,
  ) {}

  get experience(): number {
    return this.count * this.worth;
  }
  get left(): number {
    return Math.max(0, this.owned - this.count);
  }
  /** Experience needed for the next level after the books are used. */
  get need(): number | undefined {
    return this.endOf(this.level);
  }

  private get level(): number {
    return this.learner.lv + this.gain;
  }
  private endOf(level: number): number | undefined {
    return this.learner.levelDatas.get(level)?.needExp;
  }
  private totalWith(count: number): number {
    return this.learner.exp + count * this.worth;
  }

  /** Adds a book, or returns the reason why that is not possible. */
  add(): string | undefined {
    const { need } = this;
    const most = [...this.learner.levelDatas.values()].at(-1)?.needExp ?? 0;
    if (this.owned <= 0) return SHORT;
    if (this.experience >= most) return '已达到最大值经验';
    if (need === undefined) return this.stop();
    if (this.count + 1 > this.owned) return SHORT;
    if (this.totalWith(this.count + 1) >= need) {
      if (this.endOf(this.level + 1) === undefined) return this.stop();
      this.gain++;
    }
    this.count++;
    return undefined;
  }

  private stop(): string {
    this.isMaxLv = true;
    return HIGHEST;
  }

  /** Adds as many books as are useful, and returns what ended it. */
  addAll(): string | undefined {
    for (let i = 0; i <= this.owned; i++) {
      const refusal = this.add();
      if (refusal) return refusal;
    }
    return undefined;
  }

  /** Removes a book, but keeps at least one. */
  remove(): void {
    this.isMaxLv = false;
    if (this.count <= 1) return;
    this.count--;
    if (this.gain > 0 && this.totalWith(this.count) < this.endOf(this.level - 1)!) this.gain--;
  }
}
