import { bind, bindAll, Label, Node } from '#engine';
import type { ReadOnly } from '#client/core/data/table/TableData.ts';
import { XComponent } from '#client/framework/x-component.ts';
import type { RoomResult } from '#client/room/main/tableinfo/ResInfo.ts';
import { showFace } from '#client/src/common/visual/showPicture.ts';
import { GAIN, LOSS, shortName } from './player.ts';

const LONGEST_NAME = 5;
/** Position of the landlord's hat, by cell. */
const HATS = [-274, -33, 201];

/** One hand of the friend room, and what it brought each player. */
export class GameRecordItem extends XComponent {
  @bindAll(Node) gameRecord_Item!: Node[];
  @bind(Label) gameSession_label!: Label;
  @bind(Node) hat_node!: Node;

  show({ seat }: ReadOnly<RoomResult>, hand: number): void {
    this.gameSession_label.string = String(hand);
    this.hat_node.active = false;
    for (const [i, cell] of this.gameRecord_Item.entries()) {
      const player = seat[i];
      if (!player) continue;
      const { name = '', head = '', changeScore = 0, isWin, isDZ } = player;
      cell.getChildByName('lbl_name')!.label!.string = shortName(name, LONGEST_NAME);
      cell.getChildByName('lbl_score')!.label!.string = `${isWin ? '+' : ''}${changeScore}分`;
      cell.getChildByName('lbl_score')!.color = isWin ? GAIN : LOSS;
      void showFace(cell.getChildByName('avatar')!, this.retainer, head);
      if (!isDZ) continue;
      this.hat_node.active = true;
      this.hat_node.x = HATS[i]!;
    }
  }
}
