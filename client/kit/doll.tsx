import type { Color, Element, SpriteFrame } from '#engine';
import { R } from '../core/common/reference/R.ts';
import type { AssetRoute } from '../framework/res/res-route.ts';
import type { Place } from './place.ts';
import { Rocking } from './Rocking.ts';
import { INK } from './style.ts';
import { Picture } from './surfaces.tsx';
import { Reading } from './text.tsx';

/** Height of the doll's feet above the lower edge of its picture, relative to the picture. */
const FOOT = 16 / 360;

export interface DollProps extends Place {
  src: AssetRoute<SpriteFrame>;
  /** Delay of the rocking in seconds, so that several dolls don't move in step. */
  after?: number;
}

/** A rocking doll with its feet at `x`, `y`. */
export const Doll = ({ src, after = 0, ...place }: DollProps): Element => (
  <Picture src={src} w={240} h={360} anchorY={FOOT} {...place}>
    <Rocking after={after} />
  </Picture>
);

/** The message for an empty list, hidden at first. On wood, use a darker colour. */
export const Nothing = ({ text, color = INK.faint, ...place }: Place & { text?: string; color?: Color }): Element => (
  <node name="nd_no" active={false} {...place}>
    <Doll src={R.common.doll.farmgirl_calm} scale={0.52} y={-56} />
    <Reading name="label" text={text} size={24} color={color} y={-96} />
  </node>
);
