/*
 * Lays out the recharge dialog: a sideways scrolling list of offers under a money bar. The list
 * component gets three sections, each with a fill handler, and the hidden templates node holds
 * three matching looks: a tall package, a normal card and a tile for more offers. The content node
 * starts empty, so what is seen there comes from the list component at run time.
 */
import { Layout, Mask, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  CloseButton,
  DialogFrame,
  Flag,
  Heading,
  INK,
  Note,
  Picture,
  RewardCell,
  Sheet,
  TextButton,
} from '#client/kit/index.ts';
import { MoneyBar } from '#client/src/common/MoneyBar.tsx';
import { ManorRechargeOptionsList } from '#client/src/manor/view_recharge/ManorRechargeOptionsList.ts';
import { ManorRechargeView } from '#client/src/manor/view_recharge/ManorRechargeView.ts';
import { ManorRechargeViewNormal } from '#client/src/manor/view_recharge/ManorRechargeViewNormal.ts';
import { ManorRechargeViewPackage } from '#client/src/manor/view_recharge/ManorRechargeViewPackage.ts';
import { Amount, Card } from '../../../shop-assets/parts/card.tsx';

const { ui } = R.common;
/**
 * Size of one place in the list. The list's height is two of these, so cards stand in two lines
 * while a package fills a whole column.
 */
const CELL = { w: 243, h: 260 } as const;
const LIST = { w: 1093, h: 2 * CELL.h } as const;
const FRAME = { w: 1190, h: 640 } as const;
/**
 * The sections stand in the same order as the children of the templates node, so a change to one
 * order needs the same change in the other. The package's occupiedSpace of 2 agrees with its
 * template, which is as high as the list, 2 * 260 = 520.
 */
const SECTIONS = [
  { handler_render: { method: 'onRenderRechargePackage' }, occupiedSpace: 2, capacity: 1 },
  { handler_render: { method: 'onRenderRechargeNormal' }, initMaxNums: 5 },
  { handler_render: { method: 'onRenderRechargeMore' }, capacity: 1 },
];

/**
 * The frame's own close button is turned off in favour of btn_quit, placed from the frame's size
 * at x 1190 / 2 - 10 = 585 and y 640 / 2 - 12 = 308. The mask on the view cuts off whatever runs
 * past the list's edges. The content is anchored at its left, so added width extends it to the
 * right. The sheets are a little smaller than their cells, which keeps neighbours from touching.
 */
export default prefab(() => (
  <node name="ManorRechargeView">
    <ManorRechargeView />
    <DialogFrame title="充值" w={FRAME.w} h={FRAME.h} close={false}>
      <CloseButton name="btn_quit" x={FRAME.w / 2 - 10} y={FRAME.h / 2 - 12} />
      <MoneyBar name="nd_money" slots={['coin', 'money', 'goldBar']} x={546} y={270} anchorX={1} isManorRecharge />
      <node name="list" {...LIST} y={-27}>
        <ManorRechargeOptionsList horizontal vertical={false} sections={SECTIONS} spacingX={27} />
        <node name="view" {...LIST}>
          <Mask />
          <node name="content" {...LIST} anchorX={0} />
        </node>
        <node name="templates" active={false}>
          <node w={CELL.w} h={LIST.h}>
            <Sheet w={232} h={510} tone="amber">
              <ManorRechargeViewPackage />
              <Heading name="lbl_name" size={29} y={218} w={200} color={INK.gold} />
              <Picture src={R['shop-assets'].core.texture.shelf} w={212} h={178} y={92} />
              <Picture name="itemicon" w={140} h={140} y={92} />
              <Amount amount="lbl_amount" unit="lbl_unit" />
              <node name="nd_rewards" y={-104}>
                <Layout type="horizontal" resize="container" spacingX={2} />
                <RewardCell size={70} />
              </node>
              <TextButton name="btn_buy" size="s" w={190} y={-212} />
            </Sheet>
          </node>
          <node {...CELL}>
            <Card item={<ManorRechargeViewNormal />}>
              <Amount amount="lbl_amount" unit="lbl_unit" />
              <Note name="lbl_add" size={18} bold y={-52} color={INK.gain} />
              <Flag name="nd_double" text="首次双倍" w={104} x={-66} y={92} />
            </Card>
          </node>
          <node {...CELL}>
            <Sheet w={232} h={250} tone="sky">
              <Picture src={ui.round_sky} w={84} h={88} y={30}>
                <Picture src={ui.sign_next} w={54} h={54} y={2} />
              </Picture>
              <Heading text="更多优惠" size={28} y={-58} />
            </Sheet>
          </node>
        </node>
      </node>
    </DialogFrame>
  </node>
));
