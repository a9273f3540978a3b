import { bind, type Label, Label as LabelType, Node } from '#engine';
import { apc } from '#client/framework/apc.ts';
import { calcValueZh } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { fillChildren, stripe } from '#client/src/common/visual/childRows.ts';
import { drawTitle } from '../main/titleBadge.ts';
import { TitleRulesData } from './TileRulesData.ts';

declare global {
  interface ApcMembers {
    TileRulesPage: typeof TileRulesPage;
  }
}

interface Band {
  minMul: number;
  maxMul: number;
}

function bandText({ minMul, maxMul }: Band): string {
  if (minMul <= 1) return `小于${calcValueZh(maxMul)}`;
  const above = `大于${calcValueZh(minMul)}`;
  return maxMul === -1 ? above : `${above}小于${calcValueZh(maxMul)}`;
}

/** Explains how titles are won and lost. */
export class TileRulesPage extends XComponent {
  @bind(Node) nd_sproneTable!: Node;
  @bind(LabelType, 'nd_tabletwo/left') bands!: Label;
  @bind(LabelType, 'nd_tabletwo/right') extras!: Label;
  @bind(LabelType, 'nd_tabletfour/right') scores!: Label;

  async init(): Promise<void> {
    if (!(await TitleRulesData.getInfo()) || !this.isValid) return;
    const { titleLevelInfo, titleMultipleInfo, titleScoreInfo } = TitleRulesData;
    if (titleLevelInfo.length > 0) {
      fillChildren(this.nd_sproneTable, titleLevelInfo, (row, info, index) => {
        stripe(row, index);
        void drawTitle(this, row.getChildByName('levelbg')!, 'name', info.level);
        NodeTool.setActivity(row.getChildByName('no'), info.isProtcet === 0);
        NodeTool.setActivity(row.getChildByName('yes'), info.isProtcet === 1);
        NodeTool.setLabel(row.getChildByName('yinji'), info.imprint);
      });
    }
    this.bands.string = titleMultipleInfo.map(bandText).join('\n');
    this.extras.string = titleMultipleInfo.map(({ imprint }) => imprint).join('\n');
    this.scores.string = titleScoreInfo.map(({ score }) => score).join('\n');
  }
}

apc.defineVar('TileRulesPage', TileRulesPage);
