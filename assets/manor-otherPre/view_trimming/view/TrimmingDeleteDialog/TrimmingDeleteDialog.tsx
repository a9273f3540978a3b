/*
 * Asks the player to confirm the sale of a decoration, with its picture, a number beside an item
 * icon and one button to sell.
 */
import { prefab, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Figures, Picture, Reading, TextButton } from '#client/kit/index.ts';
import { TrimmingDeleteDialog } from '#client/src/manor/view_trimming/TrimmingDeleteDialog.ts';

/**
 * The Sprite gets its frame at run time. With sizeMode raw it takes the size of that frame, so a
 * large decoration is not shrunk to fit here.
 */
export default prefab(() => (
  <node name="TrimmingDeleteDialog" w={1334} h={750}>
    <TrimmingDeleteDialog />
    <DialogFrame title="出售装饰物" w={620} h={500}>
      <node name="sp_icon" y={64}>
        <Sprite sizeMode="raw" />
      </node>
      <Reading text="确定出售此物品吗？" size={25} y={-68} />
      <Picture src={R.common.public.items[10000]} w={44} h={44} x={-46} y={-114} />
      <Figures name="lbl_num" size={28} x={22} y={-114} />
      <TextButton name="btn_sure" text="出售" y={-184} />
    </DialogFrame>
  </node>
));
