import { bindAll } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';
import { HandPokerSee } from '#client/room/main/handpoker/HandPokerSee.ts';
import { roomClassics } from '../core/RoomClassics.ts';

/** The other players' open hands. */
export class RoomSeePokerLayer extends XComponent {
  @bindAll(HandPokerSee) nd_seepokerArea!: HandPokerSee[];

  comp_seepoker: HandPokerSee[] = [];

  insInit(): void {
    const table = roomClassics;
    const others = table.getSeatLen() - 1;
    this.comp_seepoker = this.nd_seepokerArea.slice(0, others);
    for (const [index, area] of this.nd_seepokerArea.entries()) {
      area.node.active = index < others;
      if (!area.node.active) continue;
      const { x, y, width, height } = table.helper.poker.getSeePokerItemPos(index + 1);
      area.node.setPosition(x, y);
      area.node.setSize(width, height);
      area.node.scale = table.helper.poker.getScale();
      area.seatIndex = index + 1;
      // Only the last seat is at the left. At a table of four, the seat across also lays its cards out from the right.
      area.direct = index === others - 1 ? 1 : -1;
    }
  }
}
