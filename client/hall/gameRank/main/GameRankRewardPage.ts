import { bind, Label, type Node } from '#engine';
import { List } from '#client/framework/list/List.ts';
import { newest } from '#client/framework/shared/oneAtATime.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { toast } from '#client/framework/toast/toast-module.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { ModLoadAsset } from '#client/src/common/mod/ModLoadAsset.ts';
import { fillChildren, stripe } from '#client/src/common/visual/childRows.ts';
import { ConfigMgr } from '#client/src/config/ConfigMgr.ts';
import { warehouseConfigTable } from '#client/src/generated/WarehouseConfigTable/WarehouseConfigTable.ts';
import { GoodKind, isSkinKind } from '#protocol/numbers.ts';
import { drawTitle } from '../../main/titleBadge.ts';
import { GameRankDataCrl } from './GameRankData.ts';

const SCROLL_SECONDS = 0.5;

const nameOf = (kind: number, id: number): string | undefined =>
  (isSkinKind(kind) ? undefined : warehouseConfigTable.get(id)?.name) ?? ConfigMgr.getConfigInfo(kind, id).name;

/** The season's reward for the highest title. */
export class GameRankRewardPage extends XComponent {
  @bind(List) com_list!: List;
  @bind(Label) ltxt_season!: Label;
  @bind(Label) ltxt_endTime!: Label;

  private get tips() {
    const { seasonTips } = GameRankDataCrl.rankDtCache;
    return 'reward' in seasonTips ? seasonTips : null;
  }

  init(): void {
    const { tips } = this;
    if (!tips) {
      toast.show('数据更新失败');
      return;
    }
    this.ltxt_season.string = `斗地主头衔 S${tips.season} 赛季`;
    this.ltxt_endTime.string = `本赛季将于${tips.endtTime}结算`;
    this.com_list.numItems = tips.reward.length;
    this.com_list.scrollTo(0, SCROLL_SECONDS);
  }

  onListRender(row: Node, index: number): void {
    const { titlelevel, reward } = this.tips!.reward[index]!;
    row.active = true;
    stripe(row, index);
    void drawTitle(this, row.getChildByName('level')!, 'name', Number(titlelevel));
    fillChildren(row.getChildByName('rewardArea')!, reward, (cell, [id = 0, count = 0, kind = GoodKind.Item]) => {
      NodeTool.setLabel(cell.getChildByName('rewardtxt'), `${nameOf(kind, id) ?? ''}x${calcValueZh(count)}`);
      void this.drawIcon(cell, id, kind);
    });
  }

  /** The row may show another title by the time the icon has loaded. */
  private async drawIcon(cell: Node, id: number, kind: number): Promise<void> {
    const isLatest = newest(cell, 'icon');
    const picture = await ModLoadAsset.loadRes(id, this.retainer, '', kind);
    if (isLatest()) NodeTool.setSpriteFrame(cell.getChildByName('icon'), picture);
  }
}
