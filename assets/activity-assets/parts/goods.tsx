import type { Element } from '#engine';
import { Note, Picture, Sheet } from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';

/** An item of an offer: its picture "icon" over its name and number "label". */
export const Goods = ({ size = 110, ...place }: Place & { size?: number }): Element => (
  <node w={size} h={size + 50} {...place}>
    <Sheet tone="amber" w={size} h={size} y={25} />
    <Picture name="icon" w={size * 0.7} h={size * 0.7} y={27} />
    <Note name="label" size={18} bold y={-size / 2 - 3} w={size + 4} h={46} top />
  </node>
);
