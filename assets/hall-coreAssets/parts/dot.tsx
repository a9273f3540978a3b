import type { Element } from '#engine';
import { RedDot } from '#client/kit/index.ts';

/** Waits at the upper right corner of an icon of this size. */
export const Dot = ({ size, name = 'red_point' }: { size: number; name?: string }): Element => (
  <RedDot name={name} x={size / 2 - 3} y={size / 2 + 3} active={false} />
);
