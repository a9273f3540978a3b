import { type Element, Sprite } from '#engine';
import type { Children } from '#client/kit/place.ts';

/** Inside the root of a building's view: its picture on its lower edge, and what else drops in with it. */
export const BuildingPicture = ({ children }: { children?: Children }): Element => (
  <node name="buildingView">
    <node name="buildingImage" anchorY={0}>
      <Sprite sizeMode="raw" />
    </node>
    {children}
  </node>
);
