/*
 * Lays out the dialog for making up a missed sign-in, with a reward picture and two ways to claim
 * it, by coupon or by video.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { PatchSignDialog } from '#client/hall/signIn/PatchSignDialog.ts';
import { DialogFrame, Heading, Picture, Reading, TextButton } from '#client/kit/index.ts';

const { prop } = R.common.public.texture;

/**
 * The picture and its caption start blank. The pictures are listed as beans, fuquan, record, and
 * this order has to be kept for code that reads them by index.
 */
export default prefab(() => (
  <node name="patchSignDialog">
    <PatchSignDialog pictures={[prop.icon_beans05, prop.icon_fuquan, prop.icon_record] as never} />
    <DialogFrame title="补 签" w={620} h={460}>
      <Reading name="lbl_tips" text="选择一种方式补签，领取奖励" size={22} y={150} />
      <Picture name="sp_reward" w={142} h={141} y={46} />
      <Heading name="lbl_reward" y={-52} />
      <TextButton name="btn_coupon" text="补签" tone="jade" w={210} x={-126} y={-142} />
      <TextButton name="btn_video" text="2倍领取" w={210} x={126} y={-142} />
    </DialogFrame>
  </node>
));
