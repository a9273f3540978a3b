import { Mask, prefab } from '#engine';
import { CloseButton, DialogFrame, Flag, INK, Note, Sheet } from '#client/kit/index.ts';
import { MoneyBar } from '#client/src/common/MoneyBar.tsx';
import { ManorRechargeOptionsList } from '#client/src/manor/view_recharge/ManorRechargeOptionsList.ts';
import { ManorRechargeView } from '#client/src/manor/view_recharge/ManorRechargeView.ts';
import { ManorRechargeViewNormal } from '#client/src/manor/view_recharge/ManorRechargeViewNormal.ts';
import { Amount, Card } from '../../../shop-assets/parts/card.tsx';

const CELL = { w: 243, h: 260 } as const;
const LIST = { w: 1093, h: 2 * CELL.h } as const;
const FRAME = { w: 1190, h: 620 } as const;
const SECTIONS = [
  { handler_render: { method: 'onRenderRechargeNormal' }, initMaxNums: 7 },
  { handler_render: { method: 'onRenderRechargeMore' }, capacity: 1 },
];

export default prefab(() => (
  <node name="ManorRechargeView">
    <ManorRechargeView />
    <DialogFrame title="充值" w={FRAME.w} h={FRAME.h} close={false}>
      <CloseButton name="btn_quit" x={FRAME.w / 2 - 10} y={FRAME.h / 2 - 12} />
      <MoneyBar name="nd_money" slots={['coin', 'money', 'goldBar']} x={546} y={262} anchorX={1} isManorRecharge />
      <node name="list" {...LIST} y={-32}>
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
    </DialogFrame>
  </node>
));
