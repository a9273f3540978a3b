import type { Element } from '#engine';
import { RedDot } from '#client/kit/index.ts';

/**
 * The red point at the upper right corner of an icon. The icon has this size and stands `lift` above the middle of its
 * button.
 */
export const Dot = ({
  size,
  lift = 13,
  name = 'red_point',
}: {
  size: number;
  lift?: number;
  name?: string;
}): Element => <RedDot name={name} x={size / 2 - 4} y={size / 2 - 8 + lift} active={false} />;
