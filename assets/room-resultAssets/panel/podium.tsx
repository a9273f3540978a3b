import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Avatar, Picture } from '#client/kit/index.ts';
import type { Children, Place } from '#client/kit/place.ts';

const { podium_0, podium_1, podium_2 } = R['room-resultAssets'].texture.result;
const { record_result_0, record_result_1, record_result_2 } = R['room-coreAssets'].texture.mark;

const STEPS = [
  { step: podium_0, medal: record_result_0, side: 0 },
  { step: podium_1, medal: record_result_1, side: -1 },
  { step: podium_2, medal: record_result_2, side: 1 },
];

interface PodiumProps extends Place {
  w: number;
  /** Heights of the steps and sizes of the faces, first place first. */
  heights: readonly number[];
  faces: readonly number[];
  /** The texts on each step, from its upper edge down. */
  lines: (at: number) => Children;
  /** Further places beside the podium. */
  children?: Children;
}

/** The podium of the first three players. `y` is its floor; `name` the parent of the places. */
export const Podium = ({ name, w, heights, faces, lines, children, ...place }: PodiumProps): Element => (
  <node {...place}>
    {STEPS.map(({ step, side }, at) => (
      <Picture src={step} anchorY={0} w={w} h={heights[at]} x={side * w} />
    ))}
    <node name={name}>
      {STEPS.map(({ medal, side }, at) => (
        <node x={side * w} y={heights[at]}>
          <Avatar name="nd_face" face={R.common.public.texture.special.face} size={faces[at]} y={faces[at]! / 2 + 6} />
          <Picture src={medal} w={faces[at]! * 0.6} h={faces[at]! * 0.6} x={faces[at]! * 0.54} y={faces[at]!} />
          {lines(at)}
        </node>
      ))}
      {children}
    </node>
  </node>
);
