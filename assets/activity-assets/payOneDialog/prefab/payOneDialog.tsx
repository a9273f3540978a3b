/*
 * Dialog that offers two bean rewards for a single payment. The rewards stand on either side of a
 * plus sign, and a sentence below names the total and the price.
 */
import { type Element, Layout, prefab } from '#engine';
import { PayOneDialog } from '#client/activity/payOneDialog/PayOneDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Figures, Heading, INK, Note, Picture, Reading, Sheet, TextButton } from '#client/kit/index.ts';

const { public: shared, ui } = R.common;
const { icon_beans04, icon_beans07 } = shared.texture.prop;

/**
 * Both rewards call their label "label", so it must be looked up inside reward0 or reward1.
 */
const Reward = ({ name, picture, x }: { name: string; picture: typeof icon_beans04; x: number }): Element => (
  <Sheet name={name} tone="amber" w={230} h={180} x={x}>
    <Picture src={picture} w={110} h={110} y={22} />
    <Heading name="label" size={25} y={-60} w={214} color={INK.gain} />
  </Sheet>
);

/**
 * The sentence is five texts in one Layout, so it closes up around numbers of any length. The
 * cards leave a gap of 50 between them, just enough for the plus sign of 44.
 */
export default prefab(() => (
  <node name="payOneDialog">
    <PayOneDialog />
    <DialogFrame size="m" title="免 输">
      <Reading name="label_tips" size={23} bold y={166} />
      <Picture src={ui.rays} w={340} h={340} y={40} opacity={130} />
      <node name="node_rewardArea" y={40}>
        <Reward name="reward0" picture={icon_beans04} x={-140} />
        <Picture src={ui.sign_plus} w={44} h={44} color={INK.gold} />
        <Reward name="reward1" picture={icon_beans07} x={140} />
      </node>
      <node name="node_writeArea" h={40} y={-92}>
        <Layout resize="container" spacingX={8} />
        <Note text="共计" size={22} bold />
        <Figures name="lbl_beans" size={32} color={INK.gain} />
        <Note text="游戏豆,只需" size={22} bold />
        <Figures name="lbl_price" size={32} color={INK.gain} />
        <Note text="元" size={22} bold />
      </node>
      <TextButton name="btn_buy" text="立即购买" tone="coral" w={240} y={-168} />
    </DialogFrame>
  </node>
));
