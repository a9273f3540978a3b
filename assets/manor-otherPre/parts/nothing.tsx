import type { Color, Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Doll, INK, Reading } from '#client/kit/index.ts';

/** Says that a list is empty; on wood in a darker ink. */
export const Nothing = ({ text, color = INK.faint }: { text?: string; color?: Color }): Element => (
  <node name="nd_no" active={false}>
    <Doll src={R.common.doll.farmgirl_calm} scale={0.52} y={-56} />
    <Reading name="label" text={text} size={24} color={color} y={-96} />
  </node>
);
