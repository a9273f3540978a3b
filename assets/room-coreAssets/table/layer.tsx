import { type Element, Widget } from '#engine';
import type { Children, Place } from '#client/kit/place.ts';

/** A layer as large as the window. */
export const Layer = ({ children, ...place }: Place & { children?: Children }): Element => (
  <node {...place}>
    <Widget left={0} right={0} top={0} bottom={0} />
    {children}
  </node>
);
