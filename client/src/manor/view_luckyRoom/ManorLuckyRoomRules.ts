import { bind, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { farm } from '#client/core/data/farm.ts';
import { apc } from '#client/framework/apc.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { UIDialog } from '#client/framework/ui/UIDialog.ts';
import { showGood } from '#client/src/common/showGood.ts';
import { luckyHousePrizeConfigTable } from '../../generated/LuckyHousePrizeConfigTable/LuckyHousePrizeConfigTable.ts';
import { warehouseConfigTable } from '../../generated/WarehouseConfigTable/WarehouseConfigTable.ts';

declare global {
  interface ApcMembers {
    ManorLuckyRoomRules?: typeof ManorLuckyRoomRules;
  }
}

const PICTURE = 44;

/** How likely each prize of the wheel is. */
export class ManorLuckyRoomRules extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_luckyRoom.view.ManorLuckyRulesDialog;
  @bind(Node) btn_close!: Node;
  @bind(List) list!: List;
  private odds: { id: number; text: string }[] = [];

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
  }

  override onOpen(): void {
    const prizes = (farm.player?.lucky.luckyRewardData ?? []).flatMap(({ reward: [goods] }) =>
      goods ? { id: Number(goods.id), weight: luckyHousePrizeConfigTable.getWeightFormId(goods.id, goods.cnt) } : [],
    );
    const all = prizes.reduce((sum, { weight }) => sum + weight, 0);
    this.odds = prizes.map(({ id, weight }) => {
      const percent = all > 0 ? Math.floor((weight * 100) / all) : 0;
      return { id, text: `${warehouseConfigTable.get(id)?.name ?? ''}:${percent}%` };
    });
    this.list.numItems = this.odds.length;
  }

  onOddsRender(row: Node, index: number): void {
    const { id, text } = this.odds[index]!;
    NodeTool.setLabel(row.getChildByName('label'), text);
    showGood(row.getChildByName('icon')!, { id }, this.retainer, PICTURE);
  }
}

apc.defineVar('ManorLuckyRoomRules', ManorLuckyRoomRules);
