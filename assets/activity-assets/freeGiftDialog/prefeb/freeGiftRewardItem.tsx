/*
 * Defines one reward cell, the prefab freeGiftDialog passes to its component as reward_item. Icon,
 * count and name are declared without content, and the claimed mark sits in a node that starts
 * inactive, so a new cell looks unclaimed.
 */
import { prefab } from '#engine';
import { freeGiftRewardItem as FreeGiftRewardItem } from '#client/activity/freeGiftDialog/freeGiftRewardItem.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, GotMark, Heading, INK, Picture } from '#client/kit/index.ts';

export default prefab(() => (
  <node name="freeGiftRewardItem" w={140} h={170}>
    <FreeGiftRewardItem />
    <Picture src={R.common.ui.cell_legend} w={110} h={110} y={14}>
      <Picture name="icon" w={84} h={84} y={8} />
      <Figures name="lbl_count" size={21} y={-36} w={100} color={INK.white} edge={INK.main} />
      <node name="nd_alreadyGet" active={false}>
        <GotMark x={42} y={42} />
      </node>
    </Picture>
    <Heading name="lbl_name" size={21} y={-62} w={134} />
  </node>
));
