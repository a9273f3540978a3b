import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture, Reading } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';

/** The remaining time "lbl_time" behind a clock. */
export const TimeLeft = (place: Place): Element => (
  <node {...place}>
    <Picture src={R.common.ui.clock} w={34} h={34} x={-62} />
    <Reading name="lbl_time" size={23} bold align="left" x={-36} />
  </node>
);
