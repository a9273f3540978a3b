import type { Element } from '#engine';
import { Note, Picture, Sheet } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';

/** What an offer holds: its picture "icon" over its name and number "label". */
export const Goods = ({ size = 110, ...place }: Place & { size?: number }): Element => (
  <node w={size} h={size + 30} {...place}>
    <Sheet tone="amber" w={size} h={size} y={15} />
    <Picture name="icon" w={size * 0.7} h={size * 0.7} y={17} />
    <Note name="label" size={17} bold y={-size / 2 - 2} w={size} h={26} />
  </node>
);
