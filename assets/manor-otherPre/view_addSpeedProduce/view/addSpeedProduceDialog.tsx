/*
 * Builds the dialog for finishing production early: tabs choose the kind of product, cards in a
 * sideways list let the player pick products and set a count, and the bottom row shows the total
 * price beside the buttons. Cards are filled through onRenderProduceList and tab changes go to
 * onTab.
 */
import { type Element, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import {
  DialogFrame,
  Doll,
  Heading,
  INK,
  ListView,
  Note,
  Picture,
  Reading,
  RoundButton,
  Sheet,
  Tabs,
  Tag,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import { ManorAddSpeedProduceDialog } from '#client/src/manor/view_addSpeedProduce/ManorAddSpeedProduceDialog.ts';
import { ManorAddSpeedProduceItem } from '#client/src/manor/view_addSpeedProduce/ManorAddSpeedProduceItem.ts';

/**
 * `public` is a reserved word in modules, so it needs another name when taken out of R.common.
 */
const { ui, public: shared } = R.common;
const GAP = 14;
/**
 * Three cards and their gaps take 3 * 226 + 2 * 14 = 706, so the next one starts at 720 and shows
 * 58 of its width, a hint that the list scrolls.
 */
const LIST = 778;
const CARD = { w: 226, h: 318 } as const;

/**
 * The amber sheet nd_chosen has the card's size and comes before the contents, so it covers the
 * plain sheet but not the text. The tap area nd_pick reaches down to 36 - 120 = -84, while the
 * round buttons end at -116 + 26 = -90; a tap on plus or minus therefore doesn't land on the pick
 * button.
 */
const Product = (): Element => (
  <Sheet {...CARD}>
    <ManorAddSpeedProduceItem />
    <Sheet name="nd_chosen" tone="amber" {...CARD} active={false} />
    <node name="nd_pick" y={36} w={CARD.w} h={240}>
      <Button />
      <Picture src={ui.cell_fine} w={136} h={136} y={36} />
      <Picture name="sp_icon" w={104} h={104} y={40} />
      <Picture src={ui.check_off} w={40} h={40} x={-80} y={90} />
      <Picture name="checkmark" src={ui.check_on} w={40} h={40} x={-80} y={90} active={false} />
      <Heading name="lbl_name" size={28} y={-54} w={204} />
      <Note name="lbl_making" size={20} y={-86} w={204} />
    </node>
    <node y={-116}>
      <RoundButton name="btn_minus" sign="minus" x={-72} size={52} />
      <Heading name="lbl_count" size={32} w={80} />
      <RoundButton name="btn_plus" sign="plus" x={72} size={52} />
    </node>
  </Sheet>
);

/**
 * The text nd_empty shares the list's centre and starts hidden.
 */
export default prefab(() => (
  <node name="addSpeedProduceDialog">
    <ManorAddSpeedProduceDialog />
    <DialogFrame title="加速生产">
      <Tabs name="tabs" items={['种植', '喂养', '工厂']} on="onTab" x={-490} y={212} anchorX={0} />
      <Well w={1010} h={346} y={12} />
      <Doll src={R.common.doll.farmgirl_happy} scale={0.74} x={-386} y={-144} />
      <ListView name="list" w={LIST} h={CARD.h} x={108} y={12} across gap={GAP} render="onRenderProduceList">
        <Product />
      </ListView>
      <Reading name="nd_empty" text="当前暂无可加速产品" size={26} color={INK.faint} x={108} y={12} active={false} />
      <node y={-218}>
        <TextButton name="btn_all" text="一键全选" tone="jade" w={210} x={-390} />
        <Reading text="共需" size={24} x={30} />
        <Picture src={shared.items[10003]} w={46} h={46} x={84} />
        <Heading name="lbl_gold" size={34} align="left" x={114} w={60} />
        <Tag name="nd_free" text="免费" tone="leaf" x={180} active={false} />
        <TextButton name="btn_speed" text="立即完成" w={230} x={380} />
      </node>
    </DialogFrame>
  </node>
));
