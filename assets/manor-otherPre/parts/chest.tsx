import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, GotMark, INK, Picture } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';

const { ui } = R.common;

/** A chest over the mark of its points, see `showChest`. */
export const Chest = (place: Place): Element => (
  <node {...place} w={84} h={96}>
    <Picture name="icon_light" src={ui.cell_chosen} w={76} h={76} y={18} active={false} />
    <Picture name="icon_gift" w={66} h={66} y={18} />
    <GotMark name="icon_done" x={22} y={0} active={false} />
    <node name="mark" y={-32}>
      <Picture src={ui.dot_wide} w={48} h={24} />
    </node>
    <Figures name="lbl_num" size={17} y={-32} color={INK.white} />
  </node>
);
