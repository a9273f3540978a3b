/*
 * Shows the beans that the player has just received and offers to double them by sharing to a
 * group.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Figures, Heading, INK, Picture, TextButton } from '#client/kit/index.ts';
import { BounsAddDialog } from '#client/room/activity/bouns/BounsAddDialog.ts';

const { ui } = R.common;
const { prop } = R.common.public.texture;

/**
 * The rays come before the beans and so lie behind them. The 0 in txt_rewardNum is a starting
 * text, to be replaced by the real amount.
 */
export default prefab(() => (
  <node name="bounsAddDialog">
    <BounsAddDialog />
    <DialogFrame title="领取成功" size="m">
      <Picture src={ui.rays} y={70} w={320} h={320} opacity={180} />
      <Picture src={prop.icon_beans07} y={76} w={150} h={150} />
      <Figures name="txt_rewardNum" text="0" size={40} color={INK.gold} y={-22} />
      <Heading name="txt_write" text="分享到群领2倍" size={26} y={-74} />
      <TextButton name="btn_share" text="领 2 倍豆" w={240} y={-146} />
    </DialogFrame>
  </node>
));
