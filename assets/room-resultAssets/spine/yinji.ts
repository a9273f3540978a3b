import { SkeletonData } from '#engine';
import { R } from '#client/core/common/reference/R.ts';

const { imprint, imprint_guarded } = R.common.title;
const { rays } = R.common.ui;

/** An imprint: "move" is the flight of a new one; others show it landing or protected by a shield. */
export default SkeletonData.of({
  slots: [
    { name: 'light', show: 'rays', opacity: 0, scaleX: 0.4, scaleY: 0.4 },
    { name: 'seal', show: 'imprint' },
  ],
  attachments: {
    light: { rays: { frame: rays } },
    seal: { imprint: { frame: imprint }, guarded: { frame: imprint_guarded } },
  },
  animations: {
    yinji_move: {
      duration: 0.5,
      slots: {
        seal: {
          scaleX: [
            [0, 0],
            [0.3, 1.5, 'backOut'],
            [0.5, 1.1],
          ],
          scaleY: [
            [0, 0],
            [0.3, 1.5, 'backOut'],
            [0.5, 1.1],
          ],
        },
      },
      events: [[0.45, 'move']],
    },
    yinji_win: {
      duration: 0.6,
      slots: {
        light: {
          opacity: [
            [0, 0],
            [0.2, 255],
            [0.6, 0],
          ],
          angle: [
            [0, 0],
            [0.6, 60],
          ],
        },
        seal: {
          scaleX: [
            [0, 1.1],
            [0.2, 1.5, 'quadOut'],
            [0.6, 0.5, 'quadIn'],
          ],
          scaleY: [
            [0, 1.1],
            [0.2, 1.5, 'quadOut'],
            [0.6, 0.5, 'quadIn'],
          ],
          opacity: [
            [0.4, 255],
            [0.6, 0],
          ],
        },
      },
    },
    yinji_baohu: {
      duration: 1.2,
      slots: {
        seal: {
          show: [[0, 'guarded']],
          scaleX: [
            [0, 1.8],
            [0.3, 0.6, 'backOut'],
          ],
          scaleY: [
            [0, 1.8],
            [0.3, 0.6, 'backOut'],
          ],
          opacity: [
            [0, 0],
            [0.2, 255],
          ],
        },
      },
    },
  },
});
