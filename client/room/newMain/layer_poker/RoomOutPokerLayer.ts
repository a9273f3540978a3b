import { bind, bindAll } from '#engine';
import { XComponent } from '#client/framework/x-component.ts';
import { OutPokerOther } from '#client/room/main/outpoker/OutPokerOther.ts';
import { OutPokerSelf } from '#client/room/main/outpoker/OutPokerSelf.ts';
import { roomClassics } from '../core/RoomClassics.ts';

/** The played cards before each seat. */
export class RoomOutPokerLayer extends XComponent {
  @bind(OutPokerSelf) comp_outSelf!: OutPokerSelf;
  @bindAll(OutPokerOther) nd_otherArea!: OutPokerOther[];

  runOtherArr: OutPokerOther[] = [];

  insInit(): void {
    const { helper, getSeatLen } = roomClassics;
    const place = (area: OutPokerSelf | OutPokerOther, seat: number): void => {
      const { x, y } = helper.poker.getOutPokerItemPos(seat);
      area.node.setPosition(x, y);
      area.node.scale = helper.poker.getScale();
      area.seatIndex = seat;
    };
    place(this.comp_outSelf, 0);
    this.runOtherArr = this.nd_otherArea.slice(0, getSeatLen.call(roomClassics) - 1);
    for (const [index, area] of this.nd_otherArea.entries()) {
      area.node.active = index < this.runOtherArr.length;
      place(area, index + 1);
      area.direct = index === 0 ? -1 : 1;
    }
  }
}
