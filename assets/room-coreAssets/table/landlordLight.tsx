/*
 * Shows two pictures that one clip swells, turns and fades within 0.65 seconds. Nothing here sets
 * a start on load or a loop.
 */
import { Animation, AnimationClip, type Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture } from '#client/kit/index.ts';

const { effect } = R['room-coreAssets'].texture;

/** The flash behind the landlord's hat. */
const clip = AnimationClip.of('landlord_light_ani', [
  { scale: [[0, 0.2], [0.2, 1.1, 'quadOut'], [0.5, 1], [0.65, 0.6, 'quadIn']], angle: [[0, 0], [0.65, 50]] }, // prettier-ignore
  { opacity: [[0, 0], [0.1, 255], [0.5, 255], [0.65, 0]] }, // prettier-ignore
  { path: 'box_light', scale: [[0, 0.5], [0.25, 1.2, 'quadOut'], [0.65, 1]] }, // prettier-ignore
]);

/**
 * The inner light follows `size`: 200 gives 160 by 100. Its name must stay `box_light`, the path
 * by which the clip finds it.
 */
export const LandlordLight = ({ size }: { size: number }): Element => (
  <Picture name="landlord_light" src={effect.landlord_light} w={size} h={size}>
    <Animation clips={[clip]} defaultClip={clip} />
    <Picture name="box_light" src={effect.box_light} w={size * 0.8} h={size * 0.5} />
  </Picture>
);
