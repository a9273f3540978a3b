/*
 * Draws a chest with its glow behind and its number on a wide dot below, with offsets that scale
 * with `size`. At the default 66 the node is 84 by 96, the chest sits about 18 above the centre
 * and the number about 32 below it. The number follows its dot in the tree, so that it is drawn on
 * top; both need the same y.
 */
import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, GotMark, INK, Picture } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';

const { ui } = R.common;

/** A chest with the points that open it, see `showChest`. */
export const Chest = ({ size = 66, ...place }: Place & { size?: number }): Element => (
  <node {...place} w={size + 18} h={size + 30}>
    <Picture name="icon_light" src={ui.cell_chosen} w={size + 10} h={size + 10} y={size * 0.27} active={false} />
    <Picture name="icon_gift" w={size} h={size} y={size * 0.27} />
    <GotMark name="icon_done" x={size / 3} y={0} active={false} />
    <node name="mark" y={size * -0.48}>
      <Picture src={ui.dot_wide} w={52} h={25} />
    </node>
    <Figures name="lbl_num" size={18} y={size * -0.48} color={INK.white} />
  </node>
);
