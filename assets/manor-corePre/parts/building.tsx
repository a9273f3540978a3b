import { type Element, Sprite } from '#engine';
import { Plate } from '#client/kit/index.ts';
import type { Children, Place } from '#client/kit/place.ts';
import type { MarkTone } from '#client/kit/style.ts';

/** The picture of a building and everything that drops in with it. It stands on its lower edge. */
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

/** A sign over a roof. */
export const RoofSign = ({ text, tone, ...place }: SignProps): Element => (
  <node {...place} active={false}>
    <Plate text={text} tone={tone} w={36 + 24 * text.length} scale={1.5} />
  </node>
);
