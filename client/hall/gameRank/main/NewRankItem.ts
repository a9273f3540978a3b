import { bind, Label, Node, type SpriteFrame } from '#engine';
import { user } from '#client/core/data/WxUserData.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { maskString } from '#client/framework/shared/utils/texts.ts';
import { ui } from '#client/framework/ui/ui-root.ts';
import { RankListID } from '#client/src/generated/RankListConfigTable/RankListID.ts';
import { rankRewardConfigTable } from '#client/src/generated/RankRewardConfigTable/RankRewardConfigTable.ts';
import { DaySignGiftPreview } from './DaySignGiftPreview.ts';
import { FarmRankFace } from './FarmRankFace.ts';
import { type FarmRankEntry, farmRanks, visitFarm } from './farmRanks.ts';
import { NAME_COLORS } from './GameRankItem.ts';

declare global {
  interface ApcMembers {
    NewRankItem: typeof NewRankItem;
  }
}

const OTHERS = 1;
const OWN = 2;
const MEDALS = 3;

/** A row of the farm's leaderboards, with the place's reward and a button to visit the player's farm. */
export class NewRankItem extends FarmRankFace {
  @bind(Label) lbl_rank!: Label;
  @bind(Node) sp_rank!: Node;
  @bind(Node) nd_rank!: Node;
  @bind(Node) nd_merge!: Node;
  @bind(Label) lbl_name!: Label;
  @bind(Node) sp_rankFlag!: Node;
  @bind(Label) lbl_rankScore!: Label;
  @bind(Node) lbl_txt!: Node;
  @bind(Node) sp_gift!: Node;
  @bind(Label) lbl_rewardTips!: Label;
  @bind(Node) nd_select!: Node;
  @bind(Node) btn_look!: Node;
  topSpf: SpriteFrame[] = [];
  /** Pictures of the rewards: for the places 1 to 3, and for all others. */
  giftSpf: SpriteFrame[] = [];
  sf_bgAry: SpriteFrame[] = [];

  curType = 0;
  curRank = 0;
  lastRoomType = 0;

  override onLoad(): void {
    onTap(this.btn_look, this.LookFriend, this);
    onTap(this.sp_gift, this.onClickGift, this);
  }

  setBottomUI(entry: FarmRankEntry | undefined, board: number, selectedUid: number, scene: number): void {
    if (!entry) return;
    const { uid, rank, manorName, score, head } = entry;
    Object.assign(this, { itemId: uid, curType: board, curRank: rank, lastRoomType: scene });
    this.setSelect(uid === selectedUid, selectedUid);
    this.nd_merge.active = false;
    this.nd_rank.active = true;
    this.lbl_rewardTips.string = '';
    const hasMedal = rank <= MEDALS;
    this.lbl_rank.node.active = !hasMedal;
    this.lbl_rank.string = String(rank);
    this.sp_rank.active = hasMedal;
    if (hasMedal) NodeTool.setSpriteFrame(this.sp_rank, this.topSpf[rank - 1] ?? null);
    NodeTool.setSpriteFrame(this.sp_gift, this.giftSpf[Math.min(rank - 1, MEDALS)] ?? null);
    this.lbl_name.string = maskString(manorName);
    this.setFlag(this.sp_rankFlag, board);
    this.lbl_rankScore.string = String(score);
    this.lbl_txt.active = board === RankListID.ManorLevel;
    void this.renderHead(head);
    const isOwn = rank === farmRanks()?.getSelfRank(board)?.rank;
    NodeTool.setSpriteFrame(this.node, this.sf_bgAry[isOwn ? OWN : OTHERS] ?? null);
  }

  /** Selects the row. The farm of the selected player can be visited, except the player's own. */
  setSelect(isSelected: boolean, selectedUid: number): void {
    this.lbl_name.node.color = isSelected ? NAME_COLORS.on : NAME_COLORS.off;
    this.nd_select.active = isSelected;
    this.btn_look.active = this.itemId === selectedUid && this.itemId !== user.uid;
  }

  LookFriend(): void {
    void visitFarm(this.itemId, this.lastRoomType, ui.layerOf(this.node));
  }

  onClickGift(): void {
    const week = farmRanks()?.rankMap.get(this.curType)?.rewardIndex ?? 1;
    const rewards = rankRewardConfigTable.getRewardByRange(this.curType, week, this.curRank) ?? [];
    const props = rewards.map(([id, cnt]) => ({ id, cnt }));
    void ui.waitsOpen(DaySignGiftPreview, { txt: `排行榜第${this.curRank}名奖励`, props });
  }
}

apc.defineVar('NewRankItem', NewRankItem);
