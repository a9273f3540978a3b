import { bind, Label, Node } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { RankListID } from '#client/src/generated/RankListConfigTable/RankListID.ts';
import { FarmRankFace } from './FarmRankFace.ts';
import { type FarmRankEntry, farmRanks } from './farmRanks.ts';

declare global {
  interface ApcMembers {
    SelfRank: typeof SelfRank;
  }
}

/** The player's own row on a leaderboard of the farm. */
export class SelfRank extends FarmRankFace {
  @bind(Node, 'nd_rank/rank_bg') rank_bg!: Node;
  @bind(Node, 'nd_rank/lbl_rankNum') lbl_rankNum!: Node;
  @bind(Node, 'nd_rank/lbl_unRank') lbl_unRank!: Node;
  @bind(Label) lbl_rank!: Label;
  @bind(Label) lbl_name!: Label;
  @bind(Node) sp_rankFlag!: Node;
  @bind(Label) lbl_rankScore!: Label;
  @bind(Node) lbl_txt!: Node;
  @bind(Node) nd_select!: Node;

  /** `rank`: below 0 means not on the board, 0 below the last place. */
  setUI(entry: FarmRankEntry | null | undefined, board: number): void {
    if (!entry) return;
    const { rank, manorName, score, head } = entry;
    this.itemId = rank;
    this.rank_bg.active = rank > 0;
    this.lbl_rankNum.active = rank >= 0;
    this.lbl_unRank.active = rank < 0;
    this.lbl_rank.string = rank > 0 ? String(rank) : `${farmRanks()?.rankMap.get(board)?.topNum ?? ''}+`;
    this.lbl_name.string = manorName;
    this.setFlag(this.sp_rankFlag, board);
    this.lbl_rankScore.string = String(score);
    this.lbl_txt.active = board === RankListID.ManorLevel;
    void this.renderHead(head);
  }

  setSelect(isSelected: boolean): void {
    this.nd_select.active = isSelected;
  }

  showPanel(): void {
    this.node.active = true;
  }

  hidePanel(): void {
    this.node.active = false;
  }
}

apc.defineVar('SelfRank', SelfRank);
