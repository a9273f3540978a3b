import { bind, instantiate, Label, Node } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import type { ReadOnly } from '#client/core/data/table/TableData.ts';
import { events } from '#client/framework/event/event-hub.ts';
import { onTap } from '#client/framework/input/onTap.ts';
import { List } from '#client/framework/list/List.ts';
import { newest } from '#client/framework/shared/oneAtATime.ts';
import { calcCoinDigit } from '#client/framework/shared/utils/amounts.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { INK } from '#client/kit/style.ts';
import { getPokerType } from '#client/src/common/mod/functions/rewards.ts';
import { hear } from '../hear.ts';
import { BloodEnd } from '../result/BloodEnd.ts';
import { BloodPatternData } from '../tableinfo/BloodPatternData.ts';
import { rData } from '../tableinfo/RData.ts';
import type { SeatResInfo } from '../tableinfo/ResInfo.ts';

declare global {
  interface HubEvents {
    /** The final places of a blood game cover the middle of the table, where the cloth has its text. */
    WRITING_COVERED: [isCovered: boolean];
  }
}

const LONGEST_NAME = 6;

/** Blood game: lists the player's payments during the hand, and at its end shows the final places. */
export class FlowingWaterControl extends XComponent {
  @bind(Node) btn_water!: Node;
  @bind(Node) btn_close!: Node;
  @bind(Node) waterPanel!: Node;
  @bind(Label) sumWater_label!: Label;
  @bind(List) waterList!: List;
  /** A tap outside closes the panel and still reaches what lies below. */
  @bind(Node) clickMask!: Node;

  private result: ReadOnly<SeatResInfo[]> = [];
  private ending: Node | null = null;

  override onLoad(): void {
    super.onLoad();
    NodeTool.setSwallowTouches(this.clickMask, false);
    onTap(this.btn_water, this.toggle, this);
    onTap(this.btn_close, this.toggle, this);
    NodeTool.touchEnd(this.clickMask, () => this.show(false), this);
    hear(this, () => BloodPatternData.flowingWaterForSelf && this.render(), 'S2C_CHANGE_MOMEY');
    hear(this, this.keepResult, 'S2C_END_GAME');
    hear(this, this.end, 'NEXT_GAME');
    // The final places belong to the last hand, and cover a seat.
    hear(this, this.clear, 'S2C_ENTER_MATCH', 'S2C_RECOVER_GAME');
  }

  override start(): void {
    this.node.active = rData.cardGame.paysDuringHand;
    // The hand had ended before the room opened.
    if (rData.isEndGame) this.keepResult();
  }

  /** The table shows all cards first, and a banner would cover them. */
  private keepResult(): void {
    if (!rData.cardGame.paysDuringHand) return;
    this.result = [...rData.resultInfo.seats];
    if (this.result.length > 0) events.emit('BANNER_PLACE_TAKEN', true);
  }

  private takeResult(): ReadOnly<SeatResInfo[]> {
    const seats = this.result;
    this.result = [];
    if (seats.length > 0) events.emit('BANNER_PLACE_TAKEN', false);
    return seats;
  }

  override onDestroy(): void {
    super.onDestroy();
    this.takeResult();
  }

  private async end(): Promise<void> {
    if (!rData.cardGame.paysDuringHand) return;
    this.show(true);
    const seats = this.takeResult();
    if (seats.length === 0) return;
    const isLatest = newest(this, 'hand');
    const { value } = await this.retainer.load(R['room-resultAssets'].prefab.bloodEnd);
    if (!value || !isLatest()) return;
    this.ending?.destroy();
    this.ending = instantiate(value);
    this.node.addChild(this.ending, 0);
    this.ending.getComponent(BloodEnd)!.show(seats);
    events.emit('WRITING_COVERED', true);
  }

  private clear(): void {
    newest(this, 'hand');
    this.takeResult();
    this.show(false);
    if (!this.ending) return;
    this.ending.destroy();
    this.ending = null;
    events.emit('WRITING_COVERED', false);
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

  /** Rows are reused, so every field is set. */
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
  node.color = money > 0 ? INK.gold : INK.loss;
}
