import { bind, Node } from '#engine';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import { GamePattern } from '#client/room/main/tableinfo/RoomData_PatternGuard.ts';
import { RoomElementView } from '../core/RoomElementView.ts';

/** Eight bottom cards; three of them and two wild figures. */
const WIDTHS: Readonly<Record<number, number>> = { [GamePattern.FOUR]: 376, [GamePattern.WILD_SKYFLOOR]: 300 };
const THREE_CARDS = 236;

/** Lays a dark plate of the right size under the top cards. */
export class RoomTableView extends RoomElementView {
  @bind(Node) nd_bgTopUnder!: Node;

  override onLoad(): void {
    super.onLoad();
    this.staticInit();
  }

  override start(): void {
    this.runInit();
  }

  staticInit(): void {}

  runInit(): void {
    this.nd_bgTopUnder.width = WIDTHS[rData.gamePattern] ?? THREE_CARDS;
  }

  runReset(): void {}
}
