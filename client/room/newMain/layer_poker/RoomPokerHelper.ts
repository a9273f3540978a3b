import { rData } from '#client/room/main/tableinfo/RData.ts';
import { isFourGame } from '#client/room/main/tableinfo/RoomData_PatternGuard.ts';
import { RoomHelperBaseMod } from '../core/RoomHelperBaseMod.ts';
import { ofTable, type Place, point, type Slots } from '../core/slots.ts';

type Box = readonly [x: number, y: number, width: number, height: number];

const HAND: Readonly<Record<'three' | 'four', Slots<Place>>> = {
  three: [[0, -212], [402, -6], [0, 0], [-402, -6]], // prettier-ignore
  four: [[0, -233], [452, 7.5], [-73, 123], [-442, 7.5]], // prettier-ignore
};
const OUT: typeof HAND = {
  three: [[0, -10], [205, 139], [0, 0], [-205, 139]], // prettier-ignore
  four: [[0, -80], [244, 5], [117, 155], [-244, 5]], // prettier-ignore
};
const SEE: Readonly<Record<'three' | 'four', Slots<Box>>> = {
  three: [[0, 0, 550, 56], [308, 244, 550, 56], [0, 0, 550, 56], [-308, 244, 550, 56]], // prettier-ignore
  four: [[0, -80, 305, 56], [532, 124, 305, 56], [300, 258, 305, 56], [-532, 124, 305, 56]], // prettier-ignore
};

/** Positions of the cards of each seat. */
export class RoomPokerHelper extends RoomHelperBaseMod {
  getScale(): number {
    return isFourGame(rData.gamePattern) ? 0.8 : 1;
  }

  getHandPokerItemPos(seat: number): { x: number; y: number } {
    return point(ofTable(HAND, seat));
  }

  getOutPokerItemPos(seat: number): { x: number; y: number } {
    return point(ofTable(OUT, seat));
  }

  getSeePokerItemPos(seat: number): { x: number; y: number; width: number; height: number } {
    const [x, y, width, height] = ofTable(SEE, seat);
    return { x, y, width, height };
  }
}
