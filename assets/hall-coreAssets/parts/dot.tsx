import type { Element } from '#engine';
import { RedDot } from '#client/kit/index.ts';

/** Waits at the upper right corner of an icon of this size, which stands `lift` above the middle of its button. */
export const Dot = ({
  size,
  lift = 13,
  name = 'red_point',
}: {
  size: number;
  lift?: number;
  name?: string;
}): Element => <RedDot name={name} x={size / 2 - 4} y={size / 2 - 8 + lift} active={false} />;
