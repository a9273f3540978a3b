import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { EDGE, Figures, INK, Picture } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';

const { risen } = R['activity-assets'].texture.noble;

/** The noble jewel with its level "lbl_lv". Large, it has a picture of its own. */
export const NobleBadge = ({ size = 84, ...place }: Place & { size?: number }): Element => (
  <Picture src={size > 144 ? risen : R.common.member.noble} w={size} h={size} {...place}>
    <Figures name="lbl_lv" size={size * 0.34} color={INK.white} edge={EDGE.plum} y={size * -0.02} />
  </Picture>
);

/** One page of the noble ranks. */
export const NOBLE_PAGE = { w: 980, h: 316 } as const;
