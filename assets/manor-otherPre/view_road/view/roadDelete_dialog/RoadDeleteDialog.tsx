/*
 * Lays out a small dialog that asks whether all roads should be deleted, with a single button for
 * yes.
 */
import { prefab } from '#engine';
import { DialogFrame, Reading, TextButton } from '#client/kit/index.ts';
import { RoadDeleteDialog } from '#client/src/manor/view_road/RoadDeleteDialog.ts';

export default prefab(() => (
  <node name="RoadDeleteDialog" w={1334} h={750}>
    <RoadDeleteDialog />
    <DialogFrame title="删除道路" size="s">
      <Reading name="lbl_tips" text="你确定要删除所有道路吗?" size={26} y={30} w={460} />
      <TextButton name="btn_sure" text="是" y={-110} />
    </DialogFrame>
  </node>
));
