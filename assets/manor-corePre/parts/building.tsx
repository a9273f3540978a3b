import { type Element, Sprite } from '#engine';
import { Plate } from '#client/kit/index.ts';
import type { Children, Place } from '#client/kit/place.ts';
import type { MarkTone } from '#client/kit/style.ts';

/** Inside the root of a building's view: its picture on its lower edge, and what else drops in with it. */
export const BuildingPicture = ({ children }: { children?: Children }): Element => (
  <node name="buildingView">
    <node name="buildingImage" anchorY={0}>
      <Sprite sizeMode="raw" />
    </node>
    {children}
  </node>
);

interface SignProps extends Place {
  text: string;
  tone: MarkTone;
}

/** Says over a roof what waits there. */
export const RoofSign = ({ text, tone, ...place }: SignProps): Element => (
  <node {...place} active={false}>
    <Plate text={text} tone={tone} w={36 + 24 * text.length} scale={1.5} />
  </node>
);
