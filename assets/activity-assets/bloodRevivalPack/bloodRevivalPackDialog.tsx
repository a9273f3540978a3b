/*
 * Lays out the revival pack dialog, with a remaining-time line above a row that starts empty, and
 * hands BloodRevivalPacksDialog the prefab for its items.
 */
import { Layout, prefab } from '#engine';
import { BloodRevivalPacksDialog } from '#client/activity/bloodRevivalPack/BloodRevivalPacksDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, INK, Picture, Reading } from '#client/kit/index.ts';

const { bloodRevivalPackItem } = R['activity-assets'].bloodRevivalPack;

/**
 * The row nd_prop widens with its children, and its height of 340 equals that of one item. Three
 * items of 270 with two gaps of 20 take 850 of the 940 wide frame.
 */
export default prefab(() => (
  <node name="bloodRevivalPackDialog">
    <BloodRevivalPacksDialog item_preb={bloodRevivalPackItem} />
    <DialogFrame title="复活礼包" w={940} h={500}>
      <Picture src={R.common.ui.well} w={420} h={46} y={170}>
        <Reading name="text_time" text="复活购买剩余：20秒" size={24} bold color={INK.gain} />
      </Picture>
      <node name="nd_prop" y={-40} h={340}>
        <Layout resize="container" spacingX={20} />
      </node>
    </DialogFrame>
  </node>
));
