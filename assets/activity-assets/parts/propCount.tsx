/*
 * Lays out a dialog for choosing how many of a prop to buy. The minus and plus buttons stand at
 * either end of the slider, with the count below and the price on the confirm button. No
 * controller is attached here, so the node names and the onSlide handler name are the contract
 * with the code that hosts it. The icon prop picks the currency picture from the shared items by
 * its key.
 */
import { type Element, Layout } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  ButtonText,
  DialogFrame,
  EDGE,
  Heading,
  Note,
  Picture,
  PictureButton,
  RoundButton,
  Sheet,
  SliderBar,
} from '#client/kit/index.ts';

const { ui } = R.common;

/** The number of a prop, and its price in the currency `icon`. */
export const PropCount = ({ title, icon }: { title: string; icon: 5 | 72 }): Element => (
  <DialogFrame size="m" w={760} h={440} title={title}>
    <Sheet tone="amber" w={210} h={210} x={-232} y={40}>
      <Picture name="sp_icon" w={120} h={120} />
    </Sheet>
    <node x={116} y={40}>
      <Heading name="lbl_name" size={30} y={78} w={420} />
      <Note name="lbl_write" size={20} y={32} w={420} h={30} />
      <RoundButton name="btn_sub" sign="minus" size={52} x={-190} y={-28} />
      <SliderBar name="slider" w={280} y={-28} on="onSlide" />
      <RoundButton name="btn_add" sign="plus" size={52} x={190} y={-28} />
      <Heading name="lbl_count" size={26} y={-84} />
    </node>
    <PictureButton name="btn_sure" face={ui.btn_amber_m} down={ui.btn_amber_m_down} w={230} h={72} y={-146}>
      <node h={40} y={4}>
        <Layout resize="container" spacingX={6} />
        <Picture src={R.common.public.items[icon]} w={40} h={40} />
        <ButtonText name="lbl_price" size={32} edge={EDGE.amber} />
      </node>
    </PictureButton>
  </DialogFrame>
);
