import { bind, Node, Widget } from '#engine';
import { GameState } from '#client/core/data/table/GameState.ts';
import { Gray } from '#client/framework/shared/gray/Gray.ts';
import { NodeTool } from '#client/framework/shared/utils/NodeTool.ts';
import { XComponent } from '#client/framework/x-component.ts';
import { hear } from '../hear.ts';
import { moves } from '../moves.ts';
import { mustBid } from '../selfbutton/SnatchArea.ts';
import { rData } from '../tableinfo/RData.ts';
import { isFriendGame } from '../tableinfo/RoomData_PatternGuard.ts';
import { ClockSetTime } from './ClockSetTime.ts';

const THREE = 2;
/** Half the width of a button with its gap. The row moves by this much for each button that is missing at one end. */
const HALF = 70;

/** In some friend rooms, players bid up to two or three points instead of calling and grabbing. */
export const bidsInPoints = (): boolean => isFriendGame(rData.gamePattern) && rData.readRoomObj.callDZMode > 0;

/** Buttons to bid points for the landlord's seat. */
export class SnatchArea_pw extends XComponent {
  @bind(Node) one_score!: Node;
  @bind(Node) two_score!: Node;
  @bind(Node) three_score!: Node;
  @bind(Node) NoSnatch!: Node;
  @bind(ClockSetTime) clock!: ClockSetTime;

  override onLoad(): void {
    super.onLoad();
    [this.NoSnatch, ...this.scores].forEach((button, score) =>
      NodeTool.onClickEnd(button, () => this.bid(score), this),
    );
    hear(this, this.updateScores, 'S2C_JDZ');
    hear(this, () => this.makeLive(0), 'NEXT_RANK_MATCH');
  }

  override onEnable(): void {
    const isBidding = rData.compareState([GameState.TurnCallDZ, GameState.ShowBottomPoker], ['>=', '<']);
    if (isBidding) this.clock.showInit();
    this.updateScores();
  }

  override onDisable(): void {
    this.clock.node.active = false;
  }

  private get scores(): Node[] {
    return [this.one_score, this.two_score, this.three_score];
  }

  private updateScores(): void {
    this.three_score.active = rData.readRoomObj.callDZMode >= THREE;
    this.NoSnatch.active = !mustBid();
    const missing = Number(!this.three_score.active) - Number(!this.NoSnatch.active);
    this.getComponent(Widget)!.centerX = missing * HALF;
    this.makeLive(rData.dzInfo.nowMaxScore);
  }

  /** Only bids above the highest one are enabled. */
  private makeLive(highest: number): void {
    this.scores.forEach((button, i) => (i < highest ? Gray.setAllChilds(button) : Gray.unsetAllChilds(button)));
  }

  private bid(score: number): void {
    if (!this.node.active || (score > 0 && score <= rData.dzInfo.nowMaxScore)) return;
    void moves.bidScore(score);
    this.node.active = false;
  }
}
