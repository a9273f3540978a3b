import { type Key, SkeletonData } from '#engine';
import { R } from '#client/core/common/reference/R.ts';

/** Duration of the clouds' back-and-forth movement, in seconds. */
const ROUND = 6;
/** Seconds until the clouds have parted, and their way to the edge of the widest screen. */
const PARTING = 1.6;
const AWAY = 1900;

/** Nine rows, with the lower ones in front. Together they cover normal screens. */
const clouds = Array.from({ length: 54 }, (_, index) => {
  const [row, column] = [Math.floor(index / 6), index % 6];
  const size = 1.6 + ((index * 7) % 5) * 0.14;
  return {
    name: `cloud${index}`,
    x: (column - 2.5) * 380 + (row % 2 ? 120 : -70) + ((index * 37) % 60),
    y: 560 - row * 130 + ((index * 53) % 40),
    scaleX: (index * 3) % 2 ? size : -size,
    scaleY: size,
  };
});

const drift = (x: number, index: number): Key[] => {
  const way = index % 2 ? 25 : -25;
  return [
    [0, x, 'sineInOut'],
    [ROUND / 2, x + way, 'sineInOut'],
    [ROUND, x],
  ];
};

/** The movement of a cloud that parts. Clouds in front start first. */
const part = (x: number, index: number): { x: Key[]; opacity: Key[] } => {
  const begin = 0.35 - Math.floor(index / 6) * 0.04;
  return {
    x: [
      [0, x],
      [begin, x, 'quadIn'],
      [PARTING, x + (x < 0 ? -AWAY : AWAY)],
    ],
    opacity: [
      [0, 255],
      [1, 255],
      [PARTING, 0],
    ],
  };
};

/** Clouds that cover the screen during the change between lobby and farm, and part when the farm has loaded. */
export default SkeletonData.of({
  slots: clouds.map((cloud) => ({ ...cloud, show: 'puff' })),
  attachments: Object.fromEntries(clouds.map(({ name }) => [name, { puff: { frame: R['manor-res'].cloud.puff } }])),
  animations: {
    drift: {
      duration: ROUND,
      slots: Object.fromEntries(clouds.map(({ name, x }, index) => [name, { x: drift(x, index) }])),
    },
    part: {
      duration: PARTING,
      slots: Object.fromEntries(clouds.map(({ name, x }, index) => [name, part(x, index)])),
    },
  },
});
