import { RoomHelperBaseMod } from '../core/RoomHelperBaseMod.ts';
import { ofTable, type Place, point, type Slots } from '../core/slots.ts';

export class RoomOperateTipsHelper extends RoomHelperBaseMod {
  readonly _itemPos: Readonly<Record<'three' | 'four', Slots<Place>>> = {
    three: [[0, -11], [400, 118], [0, 0], [-400, 118]], // prettier-ignore
    four: [[0, -65], [400, 118], [8, 187], [-400, 118]], // prettier-ignore
  };

  getItemPos(seat: number): { x: number; y: number } {
    return point(ofTable(this._itemPos, seat));
  }
}
