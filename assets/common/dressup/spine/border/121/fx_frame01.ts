import { SkeletonData } from '#engine';
import { R } from '#client/core/common/reference/R.ts';

const frame = { frame: { frame: R.common.dressup.texture.border.border_121 } };

/** The frame of the five generals, with a light that spreads from it again and again. */
export default SkeletonData.of({
  slots: [
    { name: 'light', show: 'frame', opacity: 0 },
    { name: 'frame', show: 'frame' },
  ],
  attachments: { light: frame, frame },
  animations: {
    shine: {
      duration: 2.4,
      slots: {
        light: {
          opacity: [
            [0, 150],
            [1.2, 0, 'quadOut'],
            [2.4, 0],
          ],
          scaleX: [
            [0, 1],
            [1.2, 1.18, 'quadOut'],
          ],
          scaleY: [
            [0, 1],
            [1.2, 1.18, 'quadOut'],
          ],
        },
      },
    },
  },
});
