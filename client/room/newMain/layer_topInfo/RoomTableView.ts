import { bind, Node } from '#engine';
import { rData } from '#client/room/main/tableinfo/RData.ts';
import { gameOf } from '#protocol/games.ts';
import { RoomElementView } from '../core/RoomElementView.ts';

/** Width by the number of bottom cards, and of the wild figures beside them. */
const WIDTHS = { eight: 376, threeAndTwo: 300, three: 236 };

/** Dark plate under the top cards, which fits their number. */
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
    const { bottom, wild } = gameOf(rData.gamePattern);
    this.nd_bgTopUnder.width = bottom === 8 ? WIDTHS.eight : wild === 2 ? WIDTHS.threeAndTwo : WIDTHS.three;
  }

  runReset(): void {}
}
