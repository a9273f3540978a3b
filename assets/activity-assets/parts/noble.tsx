import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { EDGE, Figures, INK, Picture } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';

const { risen } = R['activity-assets'].texture.noble;

/** The noble badge with its level "lbl_lv". Large badges have a picture of their own. */
export const NobleBadge = ({ size = 84, ...place }: Place & { size?: number }): Element => (
  <Picture src={size > 144 ? risen : R.common.member.noble} w={size} h={size} {...place}>
    <Figures name="lbl_lv" size={size * 0.34} color={INK.white} edge={EDGE.plum} y={size * -0.02} />
  </Picture>
);

/** Size of the page of a noble rank. */
export const NOBLE_PAGE = { w: 980, h: 316 } as const;
