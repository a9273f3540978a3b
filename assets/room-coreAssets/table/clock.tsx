import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, Picture } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import { ClockSetTime } from '#client/room/main/ui/ClockSetTime.ts';

/** Anchored at its feet, from which it bounces. */
export const Clock = (place: Place): Element => (
  <node active={false} {...place}>
    <ClockSetTime />
    <Picture name="nd_face" src={R.common.dressup.texture.clock.clock_0} w={104} h={104} y={36} />
    <Figures name="TimeLabel" size={34} color={0x6060e2} y={29} />
  </node>
);
