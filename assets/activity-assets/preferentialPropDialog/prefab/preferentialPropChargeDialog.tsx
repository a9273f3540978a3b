/*
 * Lays out a small confirmation box whose message is left blank here and has to be filled in
 * before showing. The frame's own close option is off, so the visible choices are cancel and
 * confirm.
 */
import { prefab } from '#engine';
import { preferentialPropChargeDialog as PreferentialPropChargeDialog } from '#client/activity/preferentialPropDialog/preferentialPropChargeDialog.ts';
import { DialogFrame, Reading, TextButton } from '#client/kit/index.ts';

export default prefab(() => (
  <node name="preferentialPropChargeDialog">
    <PreferentialPropChargeDialog />
    <DialogFrame size="s" title="温馨提示" close={false}>
      <Reading name="lbl_tips_label" size={26} y={24} w={460} h={150} />
      <TextButton name="btn_canel" text="取 消" tone="wood" x={-120} y={-116} />
      <TextButton name="btn_sure" text="确 定" x={120} y={-116} />
    </DialogFrame>
  </node>
));
