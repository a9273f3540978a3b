import { bind, Label, Node, type Node as NodeType } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { rankListConfigTable } from '#client/src/generated/RankListConfigTable/RankListConfigTable.ts';
import { CardRankPanel } from './CardRankPanel.ts';
import { type FarmRankEntry, farmRanks } from './farmRanks.ts';
import type { RankRow } from './GameRankData.ts';
import { NewRankItem } from './NewRankItem.ts';
import { SelfRank } from './SelfRank.ts';

declare global {
  interface ApcMembers {
    NewRankView: typeof NewRankView;
  }
}

/** The last tab of the card game. The farm's tabs follow, beginning with its board 1. */
const LAST_CARD_TAB = 2;
const RANK_FEATURE = 11;
const NO_CONDITION = -1;
const NOBODY = -1;

const CONDITIONS: Readonly<Record<number, (value: number) => string>> = {
  1: (value) => `庄园${value}级可进入榜单`,
  2: (value) => `订单完成${value}单可进入榜单`,
  3: (value) => `信誉值达${value}可进入榜单`,
  4: (value) => `美观值达${value}可进入榜单`,
  5: (value) => `点赞数达${value}可进入榜单`,
};

/** The leaderboards of the card game and of the farm. */
export class NewRankView extends CardRankPanel {
  static override PrefabRoute = R['gameRank-assets'].core.NewGameRank;

  @bind(Node) nd_bgMask!: NodeType;
  @bind(List) manorRank_List!: List;
  @bind(SelfRank, 'nd_selfInfo_manor') nd_selfInfo_manor!: SelfRank;
  @bind(Label) lbl_desc!: Label;
  curManorRankType = 0;
  readonly manorStartNum = LAST_CARD_TAB;

  override onInit(): void {
    super.onInit();
    onTap(this.nd_bgMask, this.quit, this);
    this.nd_selfInfo_manor.node.active = false;
  }

  override onOpen(): void {
    super.onOpen();
    const isOpen = farmRanks() !== null && farm.manor?.featureMgr?.isFeatureOpen(RANK_FEATURE).ok === true;
    for (const tab of this.tabs.slice(LAST_CARD_TAB + 1)) tab.active = isOpen;
  }

  protected override openTab(index: number): void {
    this.store.curSelectId = NOBODY;
    const isFarm = index > LAST_CARD_TAB;
    this.manorRank_List.node.active = isFarm;
    this.comp_List.node.active = !isFarm;
    if (isFarm) {
      void this.showFarmBoard(index - LAST_CARD_TAB);
      return;
    }
    this.lbl_desc.string = '';
    super.openTab(index);
  }

  // ---- the card game

  protected override showOwnRow(): void {
    this.nd_selfInfo_manor.node.active = false;
    super.showOwnRow();
  }

  protected override selectFirst(row: RankRow): void {
    super.selectFirst(row);
    this.store.curSelectId = row.userinfo.uid;
  }

  protected override tapOf({ userinfo }: RankRow): () => void {
    return () => {
      this.store.curSelectId = userinfo.uid;
    };
  }

  // ---- the farm

  private get farmRows(): FarmRankEntry[] {
    return farmRanks()?.rankMap.get(this.curManorRankType)?.rlist ?? [];
  }

  private async showFarmBoard(board: number): Promise<void> {
    this.curManorRankType = board;
    const condition = rankListConfigTable.getDataByType(board)?.conditions ?? NO_CONDITION;
    this.lbl_desc.string = condition === NO_CONDITION ? '' : CONDITIONS[board]!(condition);
    this.btn_rules.active = this.ltxt_seanson.node.parent!.active = false;
    this.manorRank_List.numItems = 0;
    const result = await farmRanks()!.commandRank(board);
    if (!this.isValid || this.selectedTab !== board + LAST_CARD_TAB) return;
    if (!result.ok) {
      toast.show(String(result.err));
      return;
    }
    const first = this.farmRows[0];
    if (first) this.store.curSelectId = first.uid;
    this.manorRank_List.numItems = this.farmRows.length;
    this.nd_selfInfo.node.active = false;
    const own = farmRanks()!.getSelfRank(board);
    this.nd_selfInfo_manor.node.active = Boolean(own);
    this.nd_selfInfo_manor.setUI(own, board);
  }

  onManorRankListRender(node: NodeType, index: number): void {
    const entry = this.farmRows[index];
    const item = node.getComponent(NewRankItem);
    if (!entry || !item) return;
    item.itemId = entry.uid;
    item.setBottomUI(entry, this.curManorRankType, this.store.curSelectId, this.sceneBefore);
    onTap(node, () => this.selectFarmRow(entry.uid), this);
  }

  private selectFarmRow(uid: number): void {
    this.store.curSelectId = uid;
    this.manorRank_List.numItems = this.farmRows.length;
  }
}

apc.defineVar('NewRankView', NewRankView);
