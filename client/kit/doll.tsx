import type { Element, SpriteFrame } from '#engine';
import type { AssetRoute } from '../framework/res/res-route.ts';
import type { Place } from './place.ts';
import { Rocking } from './Rocking.ts';
import { Picture } from './surfaces.tsx';

/** Where a doll's foot stands, from the lower edge of its picture. */
const FOOT = 16 / 360;

export interface DollProps extends Place {
  src: AssetRoute<SpriteFrame>;
  /** Seconds until it begins to rock, so that several do not move as one. */
  after?: number;
}

/** Stands with its foot at `x`, `y` and rocks. */
export const Doll = ({ src, after = 0, ...place }: DollProps): Element => (
  <Picture src={src} w={240} h={360} anchorY={FOOT} {...place}>
    <Rocking after={after} />
  </Picture>
);
