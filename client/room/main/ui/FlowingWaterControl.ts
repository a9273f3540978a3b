import { bind, Label, Node } from '#engine';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { calcCoinDigit } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { getPokerType } from '#client/src/common/mod/functions/rewards.ts';
import { hear } from '../hear.ts';
import { BloodPatternData } from '../tableinfo/BloodPatternData.ts';
import { rData } from '../tableinfo/RData.ts';
import { isBloodGame } from '../tableinfo/RoomData_PatternGuard.ts';

const GAIN = 0xd60000;
const LOSS = 0x10902b;
const LONGEST_NAME = 6;

/** Blood mode: what the player won and lost with each play of the game. */
export class FlowingWaterControl extends XComponent {
  @bind(Node) btn_water!: Node;
  @bind(Node) btn_close!: Node;
  @bind(Node) waterPanel!: Node;
  @bind(Label) sumWater_label!: Label;
  @bind(List) waterList!: List;
  /** Closes the panel, and lets the touch through. */
  @bind(Node) clickMask!: Node;

  override onLoad(): void {
    super.onLoad();
    NodeTool.setSwallowTouches(this.clickMask, false);
    onTap(this.btn_water, this.toggle, this);
    onTap(this.btn_close, this.toggle, this);
    NodeTool.touchEnd(this.clickMask, () => this.show(false), this);
    hear(this, () => BloodPatternData.flowingWaterForSelf && this.render(), 'S2C_CHANGE_MOMEY');
    hear(this, () => isBloodGame(rData.gamePattern) && this.show(true), 'NEXT_GAME');
    // It lists the hand before, and covers a seat.
    hear(this, () => this.show(false), 'S2C_ENTER_MATCH');
  }

  override start(): void {
    this.node.active = isBloodGame(rData.gamePattern);
  }

  get panelIsOn(): boolean {
    return this.waterPanel.active;
  }

  private toggle(): void {
    this.show(!this.panelIsOn);
  }

  private show(isShown: boolean): void {
    this.waterPanel.active = this.clickMask.active = isShown;
    if (!isShown) return;
    this.render();
    this.waterList.scrollTo(rows().length - 1, 0.01);
  }

  private render(): void {
    write(
      this.sumWater_label.node,
      rows().reduce((sum, { money }) => sum + money, 0),
    );
    this.waterList.numItems = rows().length;
  }

  /** Rows are used again: set every field. */
  onRow(row: Node, index: number): void {
    const { money, name, tzz } = rows()[index]!;
    NodeTool.setActivity(row.getChildByName('stripe'), index % 2 === 0);
    const kind = money > 0 ? '压制' : '被压制';
    const play = tzz > 0 ? `${kind}(${getPokerType(tzz)})` : '名次结算';
    NodeTool.setLabel(row.getChildByName('lbl_kind'), play);
    const shown = rData.getSafeName(name);
    NodeTool.setLabel(
      row.getChildByName('lbl_name'),
      shown.length > LONGEST_NAME ? `${shown.slice(0, LONGEST_NAME)}...` : shown,
    );
    write(row.getChildByName('lbl_money')!, money);
  }
}

const rows = () => BloodPatternData.flowingWater.detailsInfo;

function write(node: Node, money: number): void {
  const sign = money > 0 ? '+' : money < 0 ? '-' : '';
  NodeTool.setLabel(node, `${sign} ${calcCoinDigit(Math.abs(money))}`);
  node.color = money > 0 ? GAIN : LOSS;
}
