import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Doll, INK, Reading } from '#client/kit/index.ts';

/** Says that a list is empty. */
export const Nothing = ({ text }: { text?: string }): Element => (
  <node name="nd_no" active={false}>
    <Doll src={R.common.doll.farmgirl_calm} scale={0.52} y={-56} />
    <Reading name="label" text={text} size={24} color={INK.faint} y={-96} />
  </node>
);
