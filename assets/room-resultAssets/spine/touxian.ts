import { SkeletonData } from '#engine';
import { R } from '#client/core/common/reference/R.ts';

const { rays } = R.common.ui;
const { star_bright } = R.common.grade;

const star = (at: number) => ({
  opacity: [
    [at, 0],
    [at + 0.25, 255],
    [at + 0.6, 0],
  ] as const,
  scaleX: [
    [at, 0.1],
    [at + 0.3, 0.7],
    [at + 0.6, 0.1],
  ] as const,
  scaleY: [
    [at, 0.1],
    [at + 0.3, 0.7],
    [at + 0.6, 0.1],
  ] as const,
});

/** A title changes into the next one, with twinkling stars. Code sets the pictures of both. */
export default SkeletonData.of({
  slots: [
    { name: 'light', show: 'rays', opacity: 0 },
    { name: 'past' },
    { name: 'txbg_03', parent: 'past' },
    { name: 'tx_text_past', parent: 'past' },
    { name: 'now', opacity: 0 },
    { name: 'txbg_now', parent: 'now' },
    { name: 'tx_text_now', parent: 'now' },
    { name: 'star_1', show: 'star', x: -58, y: 16, opacity: 0 },
    { name: 'star_2', show: 'star', x: 60, y: 12, opacity: 0 },
    { name: 'star_3', show: 'star', x: 34, y: -17, opacity: 0 },
  ],
  attachments: {
    light: { rays: { frame: rays, scale: 0.8 } },
    star_1: { star: { frame: star_bright } },
    star_2: { star: { frame: star_bright } },
    star_3: { star: { frame: star_bright } },
  },
  animations: {
    touxian_upgrade: {
      duration: 1.2,
      slots: {
        light: {
          opacity: [
            [0.3, 0],
            [0.6, 230],
            [1.2, 0],
          ],
          angle: [
            [0, 0],
            [1.2, 70],
          ],
        },
        past: {
          scaleX: [
            [0, 1],
            [0.4, 0.2, 'backIn'],
          ],
          scaleY: [
            [0, 1],
            [0.4, 0.2, 'backIn'],
          ],
          opacity: [
            [0.3, 255],
            [0.4, 0],
          ],
        },
        now: {
          scaleX: [
            [0.4, 2.4],
            [0.75, 1, 'backOut'],
          ],
          scaleY: [
            [0.4, 2.4],
            [0.75, 1, 'backOut'],
          ],
          opacity: [
            [0.4, 0],
            [0.55, 255],
          ],
        },
      },
    },
    touxian_starloop: { duration: 2, slots: { star_1: star(0), star_2: star(0.6), star_3: star(1.2) } },
  },
});
