import { SkeletonData, SpriteFrame, type Attachment } from '#engine';
import { R } from '#client/core/common/reference/R.ts';

const TITLES = 39;
const STAGES = [0, 1, 4, 6, 7, 8];
const picture = (folder: string, name: string): Attachment => ({
  frame: R.common.intoRes(SpriteFrame, 'public/texture/titleStage', folder, name),
});

/** Provides the names and boards of all titles: "touxian_01" to "touxian_39", "txbg_01" to "txbg_06". */
export default SkeletonData.of({
  slots: [{ name: 'txbg' }, { name: 'touxian' }],
  attachments: {
    txbg: Object.fromEntries(
      STAGES.map((stage, i) => [`txbg_0${i + 1}`, picture('titleStage', `titleStage_0${stage}`)]),
    ),
    touxian: Object.fromEntries(
      Array.from({ length: TITLES }, (_, i) => [
        `touxian_${String(i + 1).padStart(2, '0')}`,
        picture('titleHead', `titleHead_0${i}`),
      ]),
    ),
  },
  animations: {},
});
