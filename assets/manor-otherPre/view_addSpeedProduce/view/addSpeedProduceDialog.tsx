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
  Tabs,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import { ManorAddSpeedProduceDialog } from '#client/src/manor/view_addSpeedProduce/ManorAddSpeedProduceDialog.ts';
import { ManorAddSpeedProduceItem } from '#client/src/manor/view_addSpeedProduce/ManorAddSpeedProduceItem.ts';

const { ui, public: shared } = R.common;
const ROW = { w: 480, h: 98 } as const;

const Product = (): Element => (
  <Picture src={ui.row} {...ROW}>
    <ManorAddSpeedProduceItem />
    <Picture name="nd_chosen" src={ui.row_on} {...ROW} active={false} />
    <node name="nd_pick" x={-92} w={290} h={92}>
      <Button />
      <Picture src={ui.check_off} w={36} h={36} x={-116} />
      <Picture name="checkmark" src={ui.check_on} w={36} h={36} x={-116} active={false} />
      <Picture src={ui.cell_common} w={76} h={76} x={-50} />
      <Picture name="sp_icon" w={56} h={56} x={-50} />
      <Heading name="lbl_name" size={25} align="left" x={2} y={16} w={140} />
      <Note name="lbl_making" size={19} align="left" x={2} y={-18} />
    </node>
    <RoundButton name="btn_minus" sign="minus" x={82} size={46} />
    <Heading name="lbl_count" size={28} x={142} w={64} />
    <RoundButton name="btn_plus" sign="plus" x={202} size={46} />
  </Picture>
);

export default prefab(() => (
  <node name="addSpeedProduceDialog">
    <ManorAddSpeedProduceDialog />
    <DialogFrame title="加速生产">
      <Tabs name="tabs" items={['种植', '喂养', '工厂']} on="onTab" x={-490} y={212} anchorX={0} />
      <Well w={1010} h={346} y={12} />
      <ListView name="list" w={980} h={322} y={12} columns={2} render="onRenderProduceList">
        <Product />
      </ListView>
      <node name="nd_empty" y={12} active={false}>
        <Doll src={R.common.doll.farmgirl_calm} scale={0.46} y={-48} />
        <Reading text="当前暂无可加速产品" size={24} color={INK.faint} y={-92} />
      </node>
      <node y={-218}>
        <TextButton name="btn_all" text="一键全选" tone="jade" w={210} x={-390} />
        <Reading text="共需" size={24} x={30} />
        <Picture src={shared.items[10003]} w={46} h={46} x={84} />
        <Heading name="lbl_gold" size={34} align="left" x={114} w={110} />
        <TextButton name="btn_speed" text="立即完成" w={230} x={380} />
      </node>
    </DialogFrame>
  </node>
));
