import { RoomHelperBaseMod } from '../core/RoomHelperBaseMod.ts';
import { ofTable, type Place, point, type Slots } from '../core/slots.ts';

export class RoomClockHelper extends RoomHelperBaseMod {
  readonly _itemPos: Readonly<Record<'three' | 'four', Slots<Place>>> = {
    three: [[0, -55], [290, 80], [0, 0], [-290, 80]], // prettier-ignore
    four: [[0, -65], [320, -7], [8, 113], [-320, -7]], // prettier-ignore
  };

  getItemPos(seat: number): { x: number; y: number } {
    return point(ofTable(this._itemPos, seat));
  }
}
