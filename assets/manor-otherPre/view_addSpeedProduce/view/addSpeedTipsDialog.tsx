/*
 * Lays out a small reminder with a message, a button that leads to the deliveries, and a check
 * box, reported to onSilence, that mutes the reminder for today's login.
 */
import { prefab } from '#engine';
import { CheckBox, DialogFrame, Reading, TextButton } from '#client/kit/index.ts';
import { ManorAddSpeedTipsDialog } from '#client/src/manor/view_addSpeedProduce/ManorAddSpeedTipsDialog.ts';

export default prefab(() => (
  <node name="addSpeedTipsDialog">
    <ManorAddSpeedTipsDialog />
    <DialogFrame size="s" title="温馨提示">
      <Reading name="lbl_desc" size={26} y={66} w={460} />
      <TextButton name="btn_sure" text="前往发货" w={220} y={-26} />
      <CheckBox text="今日登录不再提示" on="onSilence" x={-90} y={-124} />
    </DialogFrame>
  </node>
));
