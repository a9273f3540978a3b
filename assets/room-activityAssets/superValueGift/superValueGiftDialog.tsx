/*
 * Builds the gift pack offer, with a group of three item pictures on the left and three reward
 * cells, the old price and the buy button on the right. The pictures, prices and discount flag
 * have no content here. One component is on the root and a second one on the amber sheet, which
 * holds the whole offer.
 */
import { Layout, prefab } from '#engine';
import { SuperValueGiftDialog } from '#client/activity/superValueGift/SuperValueGiftDialog.ts';
import { SuperValueGiftModityItem } from '#client/activity/superValueGift/SuperValueGiftModityItem.ts';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Flag, ListPrice, Picture, RewardCell, Sheet, TextButton } from '#client/kit/index.ts';

const { ui } = R.common;
/** Two items behind, one in front. */
const STILL_LIFE = [
  { x: -52, y: 34 },
  { x: 52, y: 34 },
  { x: 0, y: -30 },
];

/**
 * The list of places is used twice: for the positions of the pictures, and for the mere number of
 * reward cells. A fourth place would therefore add a cell too. Three cells of 110 with gaps of 18
 * make a row of 366.
 */
export default prefab(() => (
  <node name="superValueGiftDialog">
    <SuperValueGiftDialog />
    <DialogFrame size="m" title="超值礼包">
      <node name="nd_rewardArea" y={-8}>
        <Sheet tone="amber" w={720} h={350}>
          <SuperValueGiftModityItem />
          <Picture src={ui.rays} w={300} h={300} x={-206} opacity={190} />
          <node name="nd_rewardIconArr" x={-206} y={6}>
            {STILL_LIFE.map((place) => (
              <Picture w={104} h={104} {...place} />
            ))}
          </node>
          <node name="nd_rewardItemArr" x={128} y={66} h={110}>
            <Layout resize="container" spacingX={18} />
            {STILL_LIFE.map(() => (
              <RewardCell size={110} />
            ))}
          </node>
          <ListPrice name="lbl_originPrice" size={21} x={128} y={-34} />
          <TextButton name="btn_buy" tone="coral" w={240} x={128} y={-98} />
          <node name="nd_disCount" x={-318} y={146}>
            <Flag w={92} />
          </node>
        </Sheet>
      </node>
    </DialogFrame>
  </node>
));
