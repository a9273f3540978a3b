import type { Element } from '#engine';
import { DressHolder, INK, Note, Picture, Reading } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import { FarmerFace } from '#client/src/manor/view_friends/FarmerFace.ts';

/** How much larger a frame is than the face, because of its ornaments. */
const ORNAMENT = 1.7;

export const Face = ({ size = 60, ...place }: Place & { size?: number }): Element => (
  <node name="face" {...place} w={size} h={size}>
    <FarmerFace />
    <Picture name="sp_head" w={size} h={size} />
    <DressHolder name="nd_frame" size={size * ORNAMENT} />
  </node>
);

/** A farm's name over its level. There is room for more beside the level. */
export const FarmName = ({ x, w = 180 }: { x: number; w?: number }): Element => (
  <node x={x} y={2}>
    <Reading name="lbl_name" size={24} bold align="left" y={16} w={w} h={32} />
    <Note name="lbl_level" size={19} align="left" y={-17} w={52} h={26} color={INK.gold} bold />
  </node>
);
