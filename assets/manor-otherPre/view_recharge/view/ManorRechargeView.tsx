import { BlockInput, Mask, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Flag, INK, Note, Picture, RoundButton, Sheet, Title, Veil } from '#client/kit/index.ts';
import { MoneyBar } from '#client/src/common/MoneyBar.tsx';
import { ManorRechargeOptionsList } from '#client/src/manor/view_recharge/ManorRechargeOptionsList.ts';
import { ManorRechargeView } from '#client/src/manor/view_recharge/ManorRechargeView.ts';
import { ManorRechargeViewNormal } from '#client/src/manor/view_recharge/ManorRechargeViewNormal.ts';
import { Amount, Card } from '../../../shop-assets/parts/card.tsx';

const { ui } = R.common;
const CELL = { w: 243, h: 260 } as const;
const LIST = { w: 1093, h: 2 * CELL.h } as const;
const TOP = 328;
const SECTIONS = [
  { handler_render: { method: 'onRenderRechargeNormal' }, initMaxNums: 7 },
  { handler_render: { method: 'onRenderRechargeMore' }, capacity: 1 },
];

export default prefab(() => (
  <node name="ManorRechargeView">
    <ManorRechargeView />
    <Veil />
    <node name="nd_main">
      <RoundButton name="btn_quit" sign="back" tone="coral" size={60} x={-614} y={TOP} />
      <Title name="lbl_title" align="left" x={-566} y={TOP} w={320} />
      <MoneyBar slots={['coin', 'money', 'goldBar']} x={640} y={TOP} anchorX={1} isManorRecharge />
      <Picture src={ui.dialog} w={1190} h={604} y={-38}>
        <BlockInput />
      </Picture>
      <node name="list" {...LIST} y={-34}>
        <ManorRechargeOptionsList horizontal vertical={false} sections={SECTIONS} spacingX={27} />
        <node name="view" {...LIST}>
          <Mask />
          <node name="content" {...LIST} anchorX={0} />
        </node>
        <node name="templates" active={false}>
          <node {...CELL}>
            <Card>
              <ManorRechargeViewNormal />
              <Amount amount="lbl_amount" unit="lbl_unit" />
              <Note name="lbl_add" size={17} bold y={-52} color={INK.gain} />
              <Flag name="nd_double" text="首次双倍" w={104} x={-66} y={92} />
            </Card>
          </node>
          <Sheet {...CELL} tone="sky">
            <Note text="更多优惠" size={26} bold />
          </Sheet>
        </node>
      </node>
    </node>
  </node>
));
