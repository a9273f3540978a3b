/*
 * Builds the cell for one prop, with its picture, count, description and price. The Button sits on
 * the outer Sheet, and buy_btn_node is a plain Picture that looks like a button, so a tap counts
 * on the whole cell and not just on the price.
 */
import { Layout, prefab } from '#engine';
import { RoomPropItem } from '#client/activity/buyPropDialog/RoomPropItem.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { ButtonText, Figures, Heading, Picture, Sheet } from '#client/kit/index.ts';
import { LimitFrequentClickCustom } from '#client/src/common/visual/LimitFrequentClickCustom.ts';

const { ui, public: shared } = R.common;

/**
 * Icon and price lie in a Layout that resizes to its contents, so the pair stays in the middle of
 * the amber picture whether the price has one digit or five.
 */
export default prefab(() => (
  <Sheet name="roomPropItem" w={222} h={256}>
    <RoomPropItem />
    <Button tween_transition />
    <LimitFrequentClickCustom />
    <Picture src={ui.sheet_amber} w={202} h={130} y={52} />
    <Picture name="itemicon" w={96} h={96} y={54} />
    <Figures name="lbl_cnt" size={26} x={92} align="right" y={6} />
    <Heading name="description_node" size={22} y={-36} w={204} />
    <Picture name="buy_btn_node" src={ui.btn_amber_s} w={172} h={54} y={-90}>
      <node h={40} y={3}>
        <Layout resize="container" spacingX={5} />
        <Picture name="icon" src={shared.items[5]} w={34} h={34} />
        <ButtonText name="price_label" size={27} />
      </node>
    </Picture>
  </Sheet>
));
