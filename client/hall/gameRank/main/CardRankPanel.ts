import { bind, bindAll, Label, Node, type SpriteFrame } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { game } from '#client/core/data/GameData.ts';
import { user } from '#client/core/data/WxUserData.ts';
import { playClickAudio } from '#client/framework/audio/clicks.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { UIPanel } from '#client/framework/ui/UIPanel.ts';
import { RatioType } from '#client/framework/view/view-adapters/PortraitAdapter.ts';
import { view } from '#client/framework/view/View.ts';
import { RankBoard, Scene, SUCCESS } from '#protocol/numbers.ts';
import { GameRankDataCrl, type RankRow } from './GameRankData.ts';
import { fillRow, GameRankItem, type SelectRow } from './GameRankItem.ts';
import { GameRankTween } from './GameRankTween.ts';

const SEASON_ENDED = 1;
/** How far the content moves away from the edge on long screens. */
const LONG_SHIFT = 36;
/** Distance from the board's edge to its tabs, for notches. */
const TABS_LEFT = 24;
const PAGE_SIZE = 20;
/** The leaderboards of the first tabs. */
const BOARDS = [RankBoard.Titles, RankBoard.Beans, RankBoard.Grades];

/** The base of the card game's leaderboards. The board slides in from the left and loads its list page by page. */
export abstract class CardRankPanel extends UIPanel {
  @bind(Node) nd_content!: Node;
  @bind(Node) btn_quit!: Node;
  @bind(Node) btn_arrow!: Node;
  @bind(Node) nd_btnSelectArea!: Node;
  @bindAll(Node, 'nd_btnSelectArea') tabs!: Node[];
  @bind(List) comp_List!: List;
  @bind(GameRankItem, 'nd_selfInfo') nd_selfInfo!: GameRankItem;
  @bind(Node) btn_scorllToTop!: Node;
  @bind(Node) btn_scorllToBottom!: Node;
  @bind(Node) btn_rules!: Node;
  @bind(Label) ltxt_seanson!: Label;
  /** Backgrounds for the places 1 to 3. */
  spf_topThreeBg: SpriteFrame[] = [];

  protected readonly store = GameRankDataCrl;
  protected board = RankBoard.Beans;
  protected selectedTab = -1;
  protected isPaging = false;
  /** 1: the list starts with page 1 and grows at its end. -1: it starts with the last page and grows at its beginning. */
  protected direction: 1 | -1 = 1;
  protected selectedRank = 1;
  protected selectedIndex = -1;
  protected readonly pageSize = PAGE_SIZE;
  private lastScene = 0;
  private hasRemindedOfSeason = false;
  private isLeaving = false;

  private get slide(): GameRankTween {
    return this.node.getComponent(GameRankTween)!;
  }

  override onInit(): void {
    this.lastScene = game.SCENE;
    game.SCENE = Scene.Rankings;
    for (const button of [this.btn_quit, this.btn_arrow]) onTap(button, this.quit, this);
    onTap(this.btn_rules, this.onClickRules, this);
    this.tabs.forEach((tab, index) => onTap(tab, () => this.onClickTab(index), this));
    this.comp_List.node.on('scroll-to-bottom', this.onBottom, this);
    this.comp_List.node.on('scroll-to-top', this.onTop, this);
    this.retainer.on(view.adapter.event.ON_RESIZED, this.fit, this);
  }

  override onOpen(): void {
    this.fit();
    for (const tab of this.tabs) this.lightTab(tab, false);
    this.btn_rules.active = false;
    this.hideJumps();
    this.slide.leftAppearance(() => this.selectTab(0));
  }

  override onClose(): void {
    // If the player has opened another screen meanwhile, that has set the scene already.
    if (game.SCENE === Scene.Rankings) game.SCENE = this.lastScene;
  }

  protected get sceneBefore(): number {
    return this.lastScene;
  }

  /** Keeps the content away from round corners and notches of long screens. */
  private fit(): void {
    this.node.widget?.updateAlignment();
    this.slide.fit();
    const isLong = view.ratio_type === RatioType.x18_9;
    this.nd_content.x = Math.max(isLong ? LONG_SHIFT : 0, view.insets.left - TABS_LEFT);
  }

  protected hideJumps(): void {
    this.btn_scorllToTop.active = this.btn_scorllToBottom.active = false;
  }

  // ---- tabs

  protected lightTab(tab: Node | undefined, isOn: boolean): void {
    NodeTool.setActivity(tab?.getChildByName('pick'), isOn);
  }

  private onClickTab(index: number): void {
    this.selectTab(index);
  }

  protected selectTab(index: number): void {
    if (index === this.selectedTab) return;
    this.lightTab(this.tabs[this.selectedTab], false);
    this.selectedTab = index;
    this.lightTab(this.tabs[index], true);
    this.openTab(index);
  }

  protected openTab(index: number): void {
    this.comp_List.scrollView.stopScroll();
    this.board = BOARDS[index]!;
    this.isPaging = false;
    this.direction = 1;
    this.selectedRank = 1;
    this.selectedIndex = -1;
    void this.showBoard();
  }

  // ---- a board

  /** The rows of the current board. Also triggers a reminder about an unsettled season, once. */
  protected get rows(): RankRow[] {
    if (this.board === RankBoard.Titles && !this.hasRemindedOfSeason && user.seasonEnd === SEASON_ENDED) {
      this.hasRemindedOfSeason = true;
      toast.show('头衔上个赛季已经结束，请前往经典对局界面进行结算');
    }
    return this.store.listOf(this.board);
  }

  protected async showBoard(): Promise<void> {
    const { board, selectedTab } = this;
    await this.store.initRankData(board, 1, PAGE_SIZE);
    if (!this.isValid || this.selectedTab !== selectedTab) return;
    const { rows } = this;
    this.comp_List.numItems = 0;
    this.comp_List.numItems = rows.length;
    this.comp_List.scrollTo(0, -1);
    this.hideJumps();
    this.showOwnRow();
    if (rows[0]) this.selectFirst(rows[0]);
    const { endTime } = this.store.rankDtCache;
    this.btn_rules.active = endTime !== '';
    // Widens the gap, which is too narrow on small phones.
    this.ltxt_seanson.string = endTime.replace(' ', '   ');
    this.ltxt_seanson.node.parent!.active = endTime !== '';
  }

  protected selectFirst({ userinfo: { rank, card } }: RankRow): void {
    this.onSelectItem(rank, this.board, 0, card.id, card.level, true);
  }

  protected showOwnRow(): void {
    const { myRank } = this.store.rankDtCache;
    this.nd_selfInfo.node.active = true;
    this.nd_selfInfo.passport = myRank.passport;
    fillRow(this.nd_selfInfo, {
      store: this.store,
      board: this.board,
      row: myRank.rankInfo,
      player: myRank,
      medals: this.spf_topThreeBg,
      isSelected: true,
      isSelf: true,
    });
  }

  onRankRender(node: Node, index: number): void {
    const row = this.rows[index];
    const item = node.getComponent(GameRankItem);
    if (!row || !item) return;
    const onTap = this.tapOf(row);
    fillRow(item, {
      store: this.store,
      board: this.board,
      row,
      player: row.userinfo,
      medals: this.spf_topThreeBg,
      isSelected: row.userinfo.rank === this.selectedRank,
      index,
      onSelect: this.onSelectItem,
      ...(onTap && { onTap }),
    });
  }

  protected tapOf(_row: RankRow): (() => void) | undefined {
    return undefined;
  }

  readonly onSelectItem = (...[rank, board, index, , , isForced]: [...Parameters<SelectRow>, boolean?]): void => {
    if (board !== this.board || (index === this.selectedIndex && !isForced)) return;
    if (index !== this.selectedIndex) {
      const before = this.comp_List.getItemByListId(this.selectedIndex)?.getComponent(GameRankItem);
      if (before) before.IsSelect = false;
    }
    this.selectedRank = rank;
    this.selectedIndex = index;
  };

  // ---- paging

  protected onBottom(): void {
    if (this.direction === 1) void this.loadPage(Math.min(this.store.nowPage + 1, this.lastPage));
  }

  protected onTop(): void {}

  protected get lastPage(): number {
    return this.store.rankDtCache.pageInfo.pageCount;
  }

  /** Loads a page and returns the reply's code; null if another page is loading. */
  protected async loadPage(page: number): Promise<number | null> {
    if (this.isPaging) return null;
    const { board } = this;
    this.isPaging = true;
    const { code } = await this.store.updateRankData(board, page, PAGE_SIZE);
    if (!this.isValid || board !== this.board) return null;
    this.isPaging = false;
    if (code === SUCCESS && page === this.store.nowPage) this.onPageAdded();
    return code;
  }

  protected onPageAdded(): void {
    this.comp_List.numItems = this.rows.length;
  }

  // ---- leaving

  private onClickRules(): void {
    if (this.board === RankBoard.Grades) {
      void ui.waitsOpen(R['activity-assets'].rankRewardDialog.prefab.rankSeasonRewardDialog);
    } else if (this.board === RankBoard.Titles) {
      void ui.waitsOpen(R['gameRank-assets'].gameRankRulesDialog.gameRankRulesDialog);
    }
  }

  protected quit(): void {
    if (this.isLeaving) return;
    this.isLeaving = true;
    playClickAudio();
    this.slide.leftExit(() => ui.close(this));
  }
}
