import { bind, bindOptional, Node } from '#engine';
import { GameState } from '#client/core/data/table/GameState.ts';
import { TabelState } from '#client/core/data/table/TabelState.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { InGameLabel } from '#client/src/common/mod/labels.ts';
import { moves } from '../moves.ts';
import { PokerParse } from '../poker/PokerParse.ts';
import { rData } from '../tableinfo/RData.ts';
import { startClock } from './seatClock.ts';

const YES = 0;
const NO = 1;
/** Positions of the bid button and the clock. A player who has to bid gets only one button. */
const PLACES = { free: { yes: 160, clock: 0 }, obliged: { yes: 0, clock: -160 } };

/** Buttons to bid for the landlord's seat. */
export class SnatchArea extends XComponent {
  @bind(Node) Call!: Node;
  @bind(Node) Snatch!: Node;
  @bind(Node) NoSnatch!: Node;
  @bind(Node) clock!: Node;
  @bindOptional(Node) call_label: Node | null = null;
  @bindOptional(Node) snatch_label: Node | null = null;

  override onLoad(): void {
    super.onLoad();
    for (const button of [this.Call, this.Snatch]) NodeTool.onClickEnd(button, () => this.bid(YES), this);
    NodeTool.onClickEnd(this.NoSnatch, () => this.bid(NO), this);
  }

  override onEnable(): void {
    const state = TabelState.getMainStatus();
    if (state === GameState.TurnCallDZ || state === GameState.GrabDZ) startClock(this.clock);
    this.updateType();
  }

  override onDisable(): void {
    this.clock.active = false;
  }

  updateType(): void {
    const isCall = rData.dzInfo.turnType === 0;
    for (const node of [this.Call, this.call_label]) NodeTool.setActivity(node, isCall);
    for (const node of [this.Snatch, this.snatch_label]) NodeTool.setActivity(node, !isCall);
    NodeTool.setLabelForChild(this.NoSnatch, isCall ? InGameLabel.nocall : InGameLabel.nograb);
    const isObliged = mustBid();
    const { yes, clock } = isObliged ? PLACES.obliged : PLACES.free;
    this.Call.x = this.Snatch.x = yes;
    this.clock.x = clock;
    this.NoSnatch.active = !isObliged;
  }

  private bid(act: number): void {
    if (!this.node.active) return;
    this.node.active = false;
    moves.bid(act);
  }
}

/** Some friend rooms oblige a player with both jokers to bid. */
export function mustBid(): boolean {
  const jokers = (rData.getSelfSeat()?.handPoker.poker ?? []).filter((card) => PokerParse.isJoker(card));
  return rData.isNeedShieldType('twoKingMustJDZ') && jokers.length === 2;
}
