/*
 * Lays out a small dialog with a message and one button; the message block is 460 wide and starts
 * at -230, which centres it.
 */
import { prefab } from '#engine';
import { DialogFrame, Reading, TextButton } from '#client/kit/index.ts';
import { ManorTipsDialog } from '#client/src/manor/hint/ManorTipsDialog.ts';

export default prefab(() => (
  <node name="TipsDialog">
    <ManorTipsDialog />
    <DialogFrame size="s" title="温馨提示">
      <Reading name="lbl_tips" align="left" x={-230} y={36} w={460} h={170} />
      <TextButton name="btn_sure" text="确定" y={-116} />
    </DialogFrame>
  </node>
));
