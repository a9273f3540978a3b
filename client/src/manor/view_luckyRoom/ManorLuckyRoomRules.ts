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

const PICTURE_SIZE = 44;

/** Percentages with one decimal that add up to 100. The remainder from rounding down goes to the entries that lost most. */
export function percentagesOf(weights: readonly number[]): number[] {
  const all = total(weights) || 1;
  const exact = weights.map((weight) => (1000 * weight) / all);
  const tenths = exact.map(Math.floor);
  const byLoss = [...exact.keys()].toSorted((a, b) => (exact[b]! % 1) - (exact[a]! % 1));
  for (const at of byLoss.slice(0, Math.round(total(exact)) - total(tenths))) tenths[at]!++;
  return tenths.map((count) => count / 10);
}

const total = (numbers: readonly number[]): number => numbers.reduce((sum, number) => sum + number, 0);

/** The odds of the prizes left on the wheel. */
export class ManorLuckyRoomRules extends UIDialog {
  static override PrefabRoute = R['manor-otherPre'].view_luckyRoom.view.ManorLuckyRulesDialog;
  @bind(Node) btn_close!: Node;
  @bind(List) list!: List;
  private odds: { id: number; text: string }[] = [];

  override onInit(): void {
    onTap(this.btn_close, this.onClickClose, this);
  }

  override onOpen(): void {
    const { lucky } = farm.player!;
    const left = lucky.luckyRewardData.filter(({ index }) => !lucky.checkItemIsGain(index));
    const prizes = left.flatMap(({ reward: [goods] }) =>
      goods ? { id: Number(goods.id), weight: luckyHousePrizeConfigTable.getWeightFormId(goods.id, goods.cnt) } : [],
    );
    const percentages = percentagesOf(prizes.map(({ weight }) => weight));
    this.odds = prizes.map(({ id }, at) => ({
      id,
      text: `${warehouseConfigTable.get(id)?.name ?? ''}:${percentages[at]}%`,
    }));
    this.list.numItems = this.odds.length;
  }

  onOddsRender(row: Node, index: number): void {
    const { id, text } = this.odds[index]!;
    NodeTool.setLabel(row.getChildByName('label'), text);
    showGood(row.getChildByName('icon')!, { id }, this.retainer, PICTURE_SIZE);
  }
}

apc.defineVar('ManorLuckyRoomRules', ManorLuckyRoomRules);
