import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Picture } from '#client/kit/surfaces.tsx';

const PLACES = [
  [-150, 14],
  [-70, 34],
  [150, -6],
  [82, 32],
] as const;

/** Twinkling stars around a title. */
export const TitleStars = ({ y, name = 'starArea' }: { y: number; name?: string }): Element => (
  <node name={name} y={y}>
    {PLACES.map(([x, height]) => (
      <Picture src={R['activity-assets'].texture.gift.spark} w={34} h={34} x={x} y={height} opacity={0} />
    ))}
  </node>
);
