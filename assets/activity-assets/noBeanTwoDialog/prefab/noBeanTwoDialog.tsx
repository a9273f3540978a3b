/*
 * Builds a smaller bean shortage dialog around one discounted offer, with a farmer figure beside
 * it. The figure starts with the sad picture, while the happy one is handed to the component as
 * content. Prices, amounts and the discount have no text here and must be set at run time.
 */
import { Layout, prefab } from '#engine';
import { NoBeanTwoDialog } from '#client/activity/noBeanTwoDialog/NoBeanTwoDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  DialogFrame,
  Figures,
  Flag,
  Heading,
  Hint,
  INK,
  ListPrice,
  Note,
  Picture,
  Reading,
  Sheet,
  TextButton,
} from '#client/kit/index.ts';
import { Bonus } from '#client/src/common/Bonus.tsx';

const { ui, doll, public: shared } = R.common;

/**
 * The three labels in nd_bean have no names in this layout, so their order is what tells them
 * apart, and the layout places them in that order with a spacing of 4. The current price is a
 * child of the buy button and so moves with it. The discount label follows its flag in order to be
 * drawn on top.
 */
export default prefab(() => (
  <node name="noBeanTwoDialog">
    <NoBeanTwoDialog content={doll.farmer_happy} />
    <DialogFrame size="m" title="游戏豆不足">
      <Picture name="nd_farmer" src={doll.farmer_sad} w={220} h={330} x={-268} y={-18} />
      <node name="nd_offer">
        <Reading name="ltxt_offsetWrite" size={23} bold x={96} y={168} w={460} />
        <Sheet tone="amber" w={440} h={186} x={96} y={44}>
          <Picture src={ui.rays} w={180} h={180} x={-124} opacity={160} />
          <Picture src={shared.texture.prop.icon_beans07} w={128} h={128} x={-124} y={2} />
          <node name="nd_bean" x={62} y={24} h={60}>
            <Layout resize="container" spacingX={4} />
            <Heading size={24} />
            <Figures size={46} color={INK.gain} />
            <Heading size={30} color={INK.gain} />
          </node>
          <Bonus name="tags" size={18} x={62} y={-24} />
          <ListPrice name="ltxt_orgPrice" size={20} x={62} y={-62} color={INK.soft} />
          <node x={-190} y={70}>
            <Flag tone="coral" w={72} />
            <Heading name="ltxt_disCount" size={20} color={INK.white} y={3} />
          </node>
        </Sheet>
        <TextButton name="btn_buy" w={250} size="l" x={96} y={-110}>
          <Heading name="ltxt_nowPrice" size={33} color={INK.white} edge={0x97500f} y={4} w={220} />
        </TextButton>
        <TextButton name="btn_fastGo" text="去玩" size="s" tone="jade" w={240} x={96} y={-194} />
      </node>
      <node y={-286}>
        <Hint w={300} />
        <Note name="label_bloodTips" size={22} color={INK.white} />
      </node>
    </DialogFrame>
  </node>
));
