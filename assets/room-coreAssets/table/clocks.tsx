import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { ClockArea } from '#client/room/main/ui/ClockArea.ts';
import { Layer } from './layer.tsx';

/** One clock for each seat. */
export const Clocks = (): Element => (
  <Layer name="layer_clock">
    <ClockArea pre_clock={R['room-coreAssets'].seat.pre_clock} />
  </Layer>
);
