import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { SUCCESS } from '#protocol/numbers.ts';
import { CardRankPanel } from './CardRankPanel.ts';

enum Way {
  top,
  bottom,
}

/** The button to jump to the other end appears after scrolling this far. */
const FAR = 2000;
/** Seconds until the button disappears. */
const STAYS = 4;
const PRESENT = 402;
/** Fewer rows don't fill the list. */
const FULL = 7;

/** The card game's leaderboards with buttons to jump to either end of the list. */
export class GameRankCrl extends CardRankPanel {
  static override PrefabRoute = R['gameRank-assets'].core.GameRank;

  /** The area beside the board. A touch there closes it. */
  @bind(Node) nd_scrollTouch!: Node;
  @bind(Node) nd_role!: Node;
  private travelled = 0;
  private lastY = 0;
  private way = Way.bottom;
  private isJumping = false;

  override onInit(): void {
    super.onInit();
    this.nd_role.active = false;
    for (const onLift of [NodeTool.onTouchEnd, NodeTool.onTouchCancel]) onLift(this.nd_scrollTouch, this.quit, this);
    onTap(this.btn_scorllToTop, () => this.toTop(), this);
    onTap(this.btn_scorllToBottom, () => this.toBottom(), this);
    this.comp_List.node.on('scrolling', this.onScrolling, this);
    this.comp_List.node.on('scroll-ended', () => this.scheduleOnce(this.rest, STAYS), this);
  }

  // ---- jumping to either end

  private get jumps(): Record<Way, Node> {
    return { [Way.top]: this.btn_scorllToTop, [Way.bottom]: this.btn_scorllToBottom };
  }

  private readonly rest = (): void => {
    this.travelled = 0;
    this.hideJumps();
  };
  private readonly hideTop = (): void => void (this.btn_scorllToTop.active = false);
  private readonly hideBottom = (): void => void (this.btn_scorllToBottom.active = false);

  private onScrolling(): void {
    const { y } = this.comp_List.content;
    const distance = y - this.lastY;
    this.lastY = y;
    this.unschedule(this.rest);
    if (this.isPaging || this.isJumping || distance === 0) return;
    this.travelled += Math.abs(distance);
    const way = distance < 0 ? Way.top : Way.bottom;
    if (way !== this.way) this.turn(way);
    if (this.travelled <= FAR) return;
    this.travelled = 0;
    this.hideJumps();
    this.jumps[way].active = true;
  }

  /** The opposite button stays visible a little longer. */
  private turn(way: Way): void {
    this.way = way;
    this.travelled = 0;
    const [kept, leaving] = way === Way.top ? [this.hideTop, this.hideBottom] : [this.hideBottom, this.hideTop];
    this.unschedule(kept);
    this.scheduleOnce(leaving, STAYS);
  }

  private arrive(way: Way): void {
    this.travelled = 0;
    this.jumps[way].active = false;
  }

  private async toTop(): Promise<void> {
    const { board } = this;
    const { suc } = await this.store.initRankData(board, 1, this.pageSize);
    if (suc && this.isValid && board === this.board) this.begin(Way.top);
  }

  private async toBottom(): Promise<void> {
    const { board, lastPage: last, pageSize } = this;
    const { suc } = await this.store.initRankData(board, last, pageSize);
    if (!suc) return;
    if (this.store.listOf(board).length < FULL && last > 1) {
      const add = () => this.store.updateRankData(board, last - 1, pageSize);
      if ((await add()).code !== SUCCESS) await add();
    }
    if (this.isValid && board === this.board) this.begin(Way.bottom);
  }

  /** Loads the rows at one end of the list. */
  private begin(way: Way): void {
    const { comp_List: list, rows } = this;
    this.direction = way === Way.top ? 1 : -1;
    list.scrollView.stopScroll();
    list.numItems = 0;
    list.numItems = rows.length;
    this.jumpTo(way === Way.top ? 0 : rows.length - 1);
    this.arrive(way);
  }

  private jumpTo(row: number): void {
    this.isJumping = true;
    this.comp_List.scrollTo(row, -1);
    this.scheduleOnce(() => (this.isJumping = false), 0);
  }

  // ---- paging

  protected override onTop(): void {
    if (this.direction === 1) this.arrive(Way.top);
    else void this.grow(Way.top, Math.max(1, this.store.nowPage - 1));
  }

  protected override onBottom(): void {
    if (this.direction === -1) this.arrive(Way.bottom);
    else void this.grow(Way.bottom, Math.min(this.store.nowPage + 1, this.lastPage));
  }

  private async grow(way: Way, page: number): Promise<void> {
    if ((await this.loadPage(page)) === PRESENT) this.arrive(way);
  }

  /** Keeps the scroll position when rows are added above. */
  protected override onPageAdded(): void {
    super.onPageAdded();
    if (this.direction === 1) return;
    this.comp_List.scrollView.stopScroll();
    this.jumpTo(this.pageSize);
  }
}
