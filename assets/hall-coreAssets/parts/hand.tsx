import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import { HandNovice } from '#client/src/common/visual/HandNovice.ts';

/** A hand that taps at `x`, `y`. */
export const TappingHand = (place: Place): Element => (
  <node {...place}>
    <HandNovice />
    <node name="hand">
      <Picture src={R['activity-assets'].texture.gift.guide_hand} x={28} y={-47} />
    </node>
  </node>
);
