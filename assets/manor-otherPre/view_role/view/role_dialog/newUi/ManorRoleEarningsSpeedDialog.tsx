/*
 * Lays out the dialog for speeding up income: the yield to be gained, a minus and plus pair around
 * the chosen number, and a button to confirm. Texts without a fixed value are named labels for the
 * ManorRoleEarningsSpeedDialog component.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Heading, Note, Picture, Reading, RoundButton, TextButton } from '#client/kit/index.ts';
import { ManorRoleEarningsSpeedDialog } from '#client/src/manor/view_role/ManorRoleEarningsSpeedDialog.ts';

const { items } = R.common.public;

/**
 * The free and the paid button share the spot at y -150. The paid one starts hidden, and whichever
 * is shown, the other has to be hidden, or they overlap. The minus and plus buttons stand at -120
 * and 120, clear of the number, which takes -55 to 55.
 */
export default prefab(() => (
  <node name="ManorRoleEarningsSpeedDialog">
    <ManorRoleEarningsSpeedDialog />
    <DialogFrame title="收益加速" w={620} h={460}>
      <Note text="加速完成可获得" size={22} y={148} w={300} />
      <Picture src={items[50]} w={86} h={86} x={-70} y={84} />
      <Heading name="lbl_num" size={40} align="left" x={-16} y={84} w={220} />
      <RoundButton name="btn_sub" sign="minus" x={-120} y={-10} size={52} />
      <Heading name="lbl_speedNum" size={36} y={-10} w={110} />
      <RoundButton name="btn_add" sign="plus" x={120} y={-10} size={52} />
      <Reading name="lbl_tips" size={22} y={-70} w={360} h={36} />
      <TextButton name="btn_free" text="首次免费" tone="jade" y={-150} />
      <TextButton name="btn_payFree" text="0" tone="jade" icon={items[10003]} y={-150} active={false} />
    </DialogFrame>
  </node>
));
