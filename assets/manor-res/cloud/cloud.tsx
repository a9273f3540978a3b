import { type Key, SkeletonData } from '#engine';
import { R } from '#client/core/common/reference/R.ts';

/** Seconds in which the clouds drift to and fro once. */
const ROUND = 6;

/** Seven rows, the lower ones in front: together they cover the widest and the highest screen. */
const clouds = Array.from({ length: 35 }, (_, index) => {
  const row = Math.floor(index / 5);
  return { name: `cloud${index}`, x: ((index % 5) - 2) * 450 + (row % 2 ? 140 : -80), y: 500 - row * 165 };
});

const drift = (x: number, index: number): Key[] => {
  const way = index % 2 ? 25 : -25;
  return [
    [0, x, 'sineInOut'],
    [ROUND / 2, x + way, 'sineInOut'],
    [ROUND, x],
  ];
};

/** Covers the change between lobby and farm. */
export default SkeletonData.of({
  slots: clouds.map((cloud) => ({ ...cloud, scaleX: 1.6, scaleY: 1.6, show: 'puff' })),
  attachments: Object.fromEntries(clouds.map(({ name }) => [name, { puff: { frame: R['manor-res'].cloud.puff } }])),
  animations: {
    drift: {
      duration: ROUND,
      slots: Object.fromEntries(clouds.map(({ name, x }, index) => [name, { x: drift(x, index) }])),
    },
  },
});
