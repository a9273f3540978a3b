import { bind, type Node, type SpriteFrame } from '#engine';
import { List } from '#client/framework/list/List.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { fillChildren, stripe } from '#client/src/common/visual/childRows.ts';
import { drawTitle } from '../main/titleBadge.ts';
import { TitleRulesData } from './TileRulesData.ts';

const KINDS = ['豆子', '看底牌', '记牌器', '超级加倍'];
const BEANS = 1;

/** The one-time reward of each title. */
export class TitleRewardPage extends XComponent {
  @bind(List) com_list!: List;
  /** By kind of reward. */
  spf_rewardArr: SpriteFrame[] = [];

  async init(): Promise<void> {
    if ((await TitleRulesData.getInfo()) && this.isValid)
      this.com_list.numItems = TitleRulesData.titleRewardInfo.length;
  }

  onListRender(row: Node, index: number): void {
    const { level, rInfo } = TitleRulesData.titleRewardInfo[index]!;
    stripe(row, index);
    NodeTool.setActivity(row.getChildByName('seasonhigh'), level === TitleRulesData.maxLevel);
    void drawTitle(this, row.getChildByName('level')!, 'name', level);
    fillChildren(row.getChildByName('rewardArea')!, rInfo, (cell, { type, count }) => {
      const icon = cell.getChildByName('icon')!;
      NodeTool.setSpriteFrame(icon, this.spf_rewardArr[type - 1] ?? null);
      icon.setSize(type === BEANS ? 75 : 50, type === BEANS ? 70 : 60);
      NodeTool.setLabel(cell.getChildByName('rewardtxt'), `${KINDS[type - 1] ?? ''}x${calcValueZh(count)}`);
    });
  }
}
