import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { INK, Note, Picture, Tag } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';

/** Something that becomes available with a level. */
export const UnlockCell = ({ color = INK.soft, ...place }: Place & { color?: number }): Element => (
  <node {...place} w={140} h={156}>
    <Picture src={R.common.ui.cell_common} w={112} h={112} y={18} />
    <Picture name="sp_build" w={92} h={92} y={20} />
    <Note name="lbl_name" size={20} w={140} y={-58} color={color} />
    <Tag name="nd_new" text="新" tone="coral" w={38} x={44} y={66} active={false} />
  </node>
);
