/*
 * Shows six discounted props in two rows of three, under a line with the remaining time and a rule
 * button. SpecialProps passes the indices 0 to 5 to Cell, which derives both the node name and the
 * position from them.
 */
import { type Element, Layout } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { ButtonText, Figures, Heading, INK, Note, Picture, RoundButton, Sheet, Tag } from '#client/kit/index.ts';

const { ui, public: shared } = R.common;
const CELL = { w: 224, h: 196 };

/**
 * Index 4 gives column 4 % 3 - 1 = 0 and the lower row, so prop4 sits at x 0, y -104. There are
 * just two rows: an index of 6 would land on top of prop3. The thin pixel picture strikes through
 * the old price.
 */
const Cell = ({ index }: { index: number }): Element => (
  <Sheet name={`prop${index}`} {...CELL} x={((index % 3) - 1) * (CELL.w + 14)} y={index < 3 ? 104 : -104}>
    <Button tween_transition />
    <Heading name="lbl_name" size={21} y={76} w={204} />
    <Picture name="sp_icon" w={84} h={84} y={21} />
    <Note name="lbl_limit" size={18} y={-32} />
    <Picture name="nd_diamond" src={ui.btn_amber_s} w={196} h={50} y={-70}>
      <Figures name="lbl_old_price" size={20} x={-62} y={3} color={INK.main} />
      <Picture src={ui.pixel} w={36} h={2} x={-62} y={3} color={INK.main} />
      <node name="row" h={34} x={22} y={3}>
        <Layout resize="container" spacingX={4} />
        <Picture src={shared.items[5]} w={30} h={30} />
        <ButtonText name="lbl_price" size={26} />
      </node>
    </Picture>
    <Tag name="nd_already" text="今日已售罄" tone="leaf" w={116} y={21} />
  </Sheet>
);

/** Six props at a discount. */
export const SpecialProps = (place: { x?: number; y?: number }): Element => (
  <node {...place}>
    <node h={30} y={226}>
      <Layout resize="container" spacingX={4} />
      <Note text="活动时间：" size={19} bold />
      <Figures name="lbl_time" size={20} color={INK.gain} />
    </node>
    <RoundButton name="btn_rule" sign="help" size={44} x={330} y={226} />
    <node name="nd_prop">
      {[0, 1, 2, 3, 4, 5].map((index) => (
        <Cell index={index} />
      ))}
    </node>
  </node>
);
