import { bind, bindOptional, Label, Node, Sprite, SpriteFrame } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { ListItem } from '#client/framework/list/ListItem.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { maskString } from '#client/framework/shared/utils/texts.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { isThisPfid } from '#client/src/common/mod/functions/screens.ts';
import { ModData } from '#client/src/common/mod/LobbyState.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { PageIndexType } from '#client/src/common/personalPages.ts';
import { showFace } from '#client/src/common/visual/showPicture.ts';
import { ChannelType } from '#client/src/framework/sdk/base/enums/type.ts';
import { isWebDeveloper } from '#client/src/framework/sdk/base/utils/guard.ts';
import { GoodKind, RankBoard } from '#protocol/numbers.ts';
import type { TitleFigures } from '#protocol/webApi.ts';
import { reportShareOffer, shareFrom } from '../../main/reportedShare.ts';
import { drawTitle } from '../../main/titleBadge.ts';
import type { _GameRankData, OwnRank, RankRow } from './GameRankData.ts';

export type Score = Partial<RankRow>;
export type SelectRow = (rank: number, board: RankBoard, index: number, card: number, level: number) => void;

const SCENE = '排行榜';
const SHARE_TITLE = '快看我的排名!';
const ANIMATED_BORDER = 121;
const DEFAULT_SKIN = 21101;
const LONGEST_NAME = 6;
/** X of the score on each board. */
const SCORE_X: Readonly<Record<RankBoard, number>> = {
  [RankBoard.Beans]: -36,
  [RankBoard.Grades]: 111,
  [RankBoard.Titles]: 110.8,
};

/** Colours of names in selected and other rows. */
export const NAME_COLORS = { on: 0x5b3526, off: 0x7a564e } as const;

/** A row of the card game's leaderboards, or the player's own row below the list. */
export class GameRankItem extends ListItem {
  @bind(Node) nd_topThreeb_bg!: Node;
  @bind(Label) nd_ranking!: Label;
  @bind(Node) nd_head!: Node;
  @bind(Sprite) nd_headImg!: Sprite;
  @bind(Sprite) nd_border!: Sprite;
  @bind(Node) sp_five!: Node;
  @bind(Node) nd_coin!: Node;
  @bind(Node) nd_grade!: Node;
  @bind(Label) nd_gradeTxt!: Label;
  @bind(Node) nd_star!: Node;
  @bind(Node) nd_titleStage!: Node;
  @bind(Node) nd_imprint!: Node;
  @bind(Label) nd_commonNumTxt!: Label;
  @bind(Label) nd_name!: Label;
  @bind(Node) nd_exclusiveRewardsArea!: Node;
  @bind(Node) nd_infoBg!: Node;
  @bindOptional(Node) txt_notInRank?: Node | null;
  @bindOptional(Node) btn_share?: Node | null;
  /** Selected and normal background. */
  spf_infoBg: SpriteFrame[] = [];

  index = 0;
  rankNum = 0;
  isSelf = false;
  passport = 0;
  gameRankData: _GameRankData | null = null;
  itemRankData: Score = {};
  onSelectFun: SelectRow | null = null;
  private onTap: (() => void) | null = null;
  private board = RankBoard.Beans;
  private isSelected = false;
  private hasExclusiveReward = false;
  private grade = 0;
  private border = 0;

  override onLoad(): void {
    onTap(this.node, this.onClickRow, this);
    onTap(this.nd_head, () => this.openPersonalCentre(), this);
    if (!this.btn_share) return;
    // The plain web page has no friends to share with.
    this.btn_share.active = !isWebDeveloper();
    if (!this.btn_share.active) return;
    reportShareOffer(SCENE);
    onTap(this.btn_share, () => shareFrom(SCENE, SHARE_TITLE), this);
  }

  setRankData(row: Score, onTap: (() => void) | null = null): void {
    this.itemRankData = row;
    this.onTap = onTap;
    if (row.userinfo) this.passport = row.userinfo.passport;
  }

  setGameRankData(data: _GameRankData): void {
    this.gameRankData = data;
  }

  // ---- the score

  get ItemType(): RankBoard {
    return this.board;
  }
  set ItemType(board: RankBoard) {
    this.board = board;
    const hasScore = Object.keys(this.itemRankData).length > 0;
    const isOf = (other: RankBoard): boolean => hasScore && board === other;
    this.nd_coin.active = isOf(RankBoard.Beans);
    for (const node of [this.nd_grade, this.nd_gradeTxt.node, this.nd_star]) node.active = isOf(RankBoard.Grades);
    for (const node of [this.nd_titleStage, this.nd_imprint]) node.active = isOf(RankBoard.Titles);
    this.nd_commonNumTxt.node.active = hasScore;
    const { node } = this.nd_commonNumTxt;
    node.x = SCORE_X[board];
    if (this.btn_share) node.width = this.endOfRow(this.btn_share) - node.parent!.x - node.x;
    if (hasScore) this.nd_commonNumTxt.string = ` x ${this.drawScore()}`;
  }

  /** The right end for the score. In the player's own row a long number shrinks to leave room for the share button. */
  private endOfRow({ active, x, width }: Node): number {
    return x + (active ? -width / 2 : width / 2);
  }

  /** Shows the score and returns it. */
  private drawScore(): string | number {
    const row = this.itemRankData;
    if ('chip' in row) return calcValueZh(row.chip!);
    if ('grade' in row) {
      void this.drawGrade(row.grade!, row.subgrade!);
      return row.star!;
    }
    const { titlelevel, titleimprint } = row as TitleFigures;
    if (titlelevel > 0) void drawTitle(this, this.nd_titleStage, 'name', titlelevel);
    this.nd_titleStage.active = titlelevel > 0;
    return titleimprint;
  }

  private async drawGrade(grade: number, subGrade: number): Promise<void> {
    const name = this.gameRankData?.gradeName[grade - 1] ?? '';
    this.nd_gradeTxt.string = name + (ModData.subGradeNum[grade - 1]?.[subGrade - 1] ?? '');
    this.grade = grade;
    const picture = await ModLoadAsset.getSmallGrade(this.retainer, grade);
    if (this.isValid && this.grade === grade) NodeTool.setSpriteFrame(this.nd_grade, picture);
  }

  // ---- player and place

  setRank(rank: number, pictures: readonly SpriteFrame[]): void {
    this.rankNum = rank;
    const medal = pictures[rank - 1];
    const isListed = !this.isSelf || rank > 0;
    this.nd_topThreeb_bg.active = medal !== undefined;
    if (medal) NodeTool.setSpriteFrame(this.nd_topThreeb_bg, medal);
    this.nd_ranking.node.active = !medal && isListed;
    this.nd_ranking.string = String(rank);
    NodeTool.setActivity(this.txt_notInRank, !isListed);
  }

  setPlayerInfo(nickname: string, face: string): void {
    this.nd_name.string = maskString(nickname.slice(0, LONGEST_NAME));
    if (!isThisPfid([ChannelType.QQGame])) void showFace(this.nd_headImg.node, this.retainer, face);
  }

  setBorder(id = this.itemRankData.userinfo?.headDecorate ?? 0): void {
    this.border = id;
    this.sp_five.active = id === ANIMATED_BORDER;
    void this.drawBorder(id);
  }

  private async drawBorder(id: number): Promise<void> {
    const picture = await ModLoadAsset.loadRes(id, this.retainer, '', GoodKind.Border);
    if (this.isValid && this.border === id) this.nd_border.spriteFrame = picture;
  }

  // ---- selection

  get IsSelect(): boolean {
    return this.isSelected;
  }
  set IsSelect(isSelected: boolean) {
    this.isSelected = isSelected;
    this.nd_name.node.color = isSelected ? NAME_COLORS.on : NAME_COLORS.off;
    if (this.isSelf) return;
    NodeTool.setSpriteFrame(this.nd_infoBg, this.spf_infoBg[isSelected ? 0 : 1] ?? null);
    NodeTool.setActivity(this.nd_exclusiveRewardsArea.getChildByName('exclusiveRewardsTxt_bg01'), isSelected);
    NodeTool.setActivity(this.nd_exclusiveRewardsArea.getChildByName('exclusiveRewardsTxt_bg02'), !isSelected);
  }

  get HaveExclusiveReward(): boolean {
    return this.hasExclusiveReward;
  }
  set HaveExclusiveReward(has: boolean) {
    this.hasExclusiveReward = has;
    if (!this.isSelf) this.nd_exclusiveRewardsArea.active = has;
  }

  private onClickRow(): void {
    if (this.isSelf) return;
    this.IsSelect = true;
    const { id = 0, level = 0 } = this.itemRankData.userinfo?.card ?? {};
    this.onSelectFun?.(this.rankNum, this.board, this.index, id, level);
    this.onTap?.();
  }

  private openPersonalCentre(): void {
    const { uid = user.uid, skin = 0 } = this.itemRankData.userinfo ?? {};
    void ui.waitsOpen(apc.PersonalNewDialog, {
      index: PageIndexType.UserInfo,
      uid,
      nameColorId: this.passport,
      skinId: skin || DEFAULT_SKIN,
    });
  }
}

/** Sets a row's data in the required order. */
export function fillRow(
  item: GameRankItem,
  { store, board, player, row, ...state }: RowContent & { store: _GameRankData; board: RankBoard },
): void {
  item.isSelf = state.isSelf ?? false;
  item.setRankData(row, state.onTap);
  item.setGameRankData(store);
  item.index = state.index ?? 0;
  item.ItemType = board;
  item.IsSelect = state.isSelected;
  item.HaveExclusiveReward = false;
  item.onSelectFun = state.onSelect ?? null;
  item.setBorder(player.headDecorate);
  item.setRank(player.rank, state.medals);
  item.setPlayerInfo(player.nickname, player.faceUrl);
}

interface RowContent {
  row: Score;
  player: Pick<OwnRank, 'rank' | 'nickname' | 'faceUrl' | 'headDecorate'>;
  medals: readonly SpriteFrame[];
  isSelected: boolean;
  isSelf?: boolean;
  index?: number;
  onSelect?: SelectRow;
  onTap?: () => void;
}
