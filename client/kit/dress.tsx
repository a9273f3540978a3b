import { type Element, Skeleton } from '#engine';
import type { Place } from './place.ts';
import { Picture } from './surfaces.tsx';

/** A holder in which `dressUpCfg.loadDress` shows a piece of clothing. Without `size`, the picture keeps its own. */
export const DressHolder = ({ size, ...place }: Place & { size?: number }): Element => (
  <node {...place} {...(size && { w: size, h: size })}>
    <node name="spine" active={false}>
      <Skeleton />
    </node>
    <Picture name="img" {...(size && { w: size, h: size })} active={false} />
  </node>
);
