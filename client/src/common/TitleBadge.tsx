import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import { TitleBadgeView } from './visual/TitleBadgeView.ts';

/** The badge of a season title, 260 × 220. Its component is `TitleBadgeView`. */
export const TitleBadge = (place: Place): Element => (
  <Picture src={R.common.title.texture.badge.titlebadge_001} {...place}>
    <TitleBadgeView />
    <Picture name="sp_badgeName" src={R.power.texture.powertitle.title_1} y={-74} />
  </Picture>
);
