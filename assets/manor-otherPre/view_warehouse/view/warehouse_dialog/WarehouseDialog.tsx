import { BlockInput, type Element, Layout, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  DialogFrame,
  Figures,
  Heading,
  ListView,
  Note,
  Picture,
  PictureButton,
  Reading,
  RoundButton,
  Sheet,
  Tabs,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import { SellPanel } from '#client/src/manor/view_warehouse/SellPanel.ts';
import { WarehouseDialog } from '#client/src/manor/view_warehouse/WarehouseDialog.ts';
import { Nothing } from '../../../parts/nothing.tsx';

const { ui, public: shared } = R.common;
const CELL = 150;

const Good = ({ x }: { x: number }): Element => (
  <PictureButton face={ui.cell_common} w={118} h={118} x={x}>
    <Picture name="sp_icon" w={84} h={84} y={8} />
    <Figures name="lbl_num" size={20} x={0} y={-40} w={108} align="right" />
    <Note name="lbl_name" size={19} y={-76} w={CELL} />
  </PictureButton>
);

const Shelf = (): Element => (
  <node w={960} h={178}>
    <Picture src={ui.row} w={950} h={14} y={-46} />
    <node name="rack" y={16}>
      {[0, 1, 2, 3, 4, 5].map((at) => (
        <Good x={(at - 2.5) * CELL} />
      ))}
    </node>
  </node>
);

const Sell = (): Element => (
  <node name="nd_sell" active={false}>
    <node name="mask" w={1060} h={560}>
      <BlockInput />
    </node>
    <node name="panel" w={440} h={330}>
      <BlockInput />
      <SellPanel />
      <Sheet w={440} h={330} />
      <Picture name="sp_icon" w={84} h={84} x={-150} y={98} />
      <Heading name="lbl_name" size={28} align="left" x={-90} y={122} w={280} />
      <Reading name="lbl_dec" size={19} align="left" x={-90} y={72} w={280} h={60} />
      <RoundButton name="btn_minus" sign="minus" x={-110} y={-4} size={50} />
      <Heading name="lbl_count" size={30} y={-4} />
      <RoundButton name="btn_plus" sign="plus" x={110} y={-4} size={50} />
      <node y={-58}>
        <Layout type="horizontal" spacingX={6} resize="container" />
        <Picture src={shared.items[10000]} w={34} h={34} />
        <Heading name="lbl_price" size={24} />
      </node>
      <TextButton name="btn_sell" text="出售" y={-116} />
    </node>
  </node>
);

export default prefab(() => (
  <node name="WarehouseDialog">
    <WarehouseDialog />
    <DialogFrame title="仓库">
      <Tabs name="tabs" items={['所有', '植物', '食物', '建材']} on="onSelectClick" x={-490} y={212} anchorX={0} />
      <Note text="点击物品可出售" size={20} x={400} y={200} w={240} />
      <Well w={1000} h={370} y={0} />
      <ListView name="list" w={970} h={356} render="onPlankRender" gap={4}>
        <Shelf />
      </ListView>
      <Nothing text="这里还没有东西" />
      <node y={-228}>
        <Reading text="容量:" size={24} x={-456} w={70} />
        <Heading name="lbl_capacity" size={28} x={-350} w={150} />
        <TextButton name="btn_extend" text="扩建" size="s" x={-190} />
        <node name="nd_offer" x={190} active={false}>
          <Reading size={22} x={-40} w={320} />
          <Picture name="icon" w={44} h={44} x={-226} />
          <TextButton name="btn_open" text="开通" tone="coral" size="s" x={220} />
        </node>
      </node>
      <Sell />
    </DialogFrame>
  </node>
));
