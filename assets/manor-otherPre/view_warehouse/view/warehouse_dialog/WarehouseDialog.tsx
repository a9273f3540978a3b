/*
 * Builds the warehouse window: category tabs at the left, shelves of goods in a scrolling list,
 * and a strip for capacity, extension and an offer at the bottom. The list repeats Shelf, a plank
 * with six Good cells, so its handler onPlankRender deals with a row of six and not with a single
 * item. Sell comes last in the frame, so that it lies above the rest when it is turned on. Tabs
 * and list name their handlers as strings, so a renamed method has to be changed here too.
 */
import { BlockInput, type Element, prefab, Sprite } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  DialogFrame,
  Figures,
  Heading,
  INK,
  ListView,
  Note,
  Nothing,
  Picture,
  Progress,
  Reading,
  RoundButton,
  Shade,
  Sheet,
  Tabs,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import { SellPanel } from '#client/src/manor/view_warehouse/SellPanel.ts';
import { WarehouseDialog } from '#client/src/manor/view_warehouse/WarehouseDialog.ts';

const { items } = R.common.public;
const { buildings, scene } = R['manor-res'];
const WOOD = 0x4a2c14;
/**
 * Distance between the centres of two goods. Six of them take 792, which fits on the 804 wide
 * plank. A name is 6 narrower than this, so that neighbouring names keep apart.
 */
const PLACE = 132;

/** An item on the shelf, with its name below. */
const Good = ({ x }: { x: number }): Element => (
  <node x={x} w={124} h={170}>
    <Picture name="sp_icon" w={88} h={88} y={6} />
    <Shade w={54} h={28} x={32} y={-26} />
    <Figures name="lbl_num" size={18} color={INK.white} x={32} y={-26} w={48} />
    <Note name="lbl_name" size={18} bold color={WOOD} y={-54} w={PLACE - 6} h={24} />
  </node>
);

/**
 * Subtracting 2.5 centres the six goods: x runs from -330 to 330 in steps of 132. The plank
 * picture comes first and so lies behind them. The cells have no names, so their order in rack
 * tells them apart.
 */
const Shelf = (): Element => (
  <node w={812} h={196}>
    <Picture src={scene.shelf} w={804} h={44} y={-62} />
    <node name="rack">
      {[0, 1, 2, 3, 4, 5].map((at) => (
        <Good x={(at - 2.5) * PLACE} />
      ))}
    </node>
  </node>
);

/**
 * The mask keeps touches from what lies behind it in an area of 1080 by 596 while the sale is
 * open. The panel has a BlockInput of its own, so that a touch between its buttons does not fall
 * through to the mask. SellPanel sits on the inner panel, not on nd_sell, which starts inactive.
 */
const Sell = (): Element => (
  <node name="nd_sell" active={false}>
    <node name="mask" w={1080} h={596}>
      <BlockInput />
    </node>
    <node name="panel" w={340} h={236}>
      <BlockInput />
      <SellPanel />
      <Sheet w={340} h={236} />
      <Picture name="sp_icon" w={84} h={84} x={-112} y={62} />
      <Heading name="lbl_name" size={25} align="left" x={-58} y={86} w={210} />
      <Reading name="lbl_dec" size={18} align="left" x={-58} y={46} w={212} h={50} />
      <RoundButton name="btn_minus" sign="minus" x={-110} y={-14} size={50} />
      <Well w={120} h={46} y={-14}>
        <Heading name="lbl_count" size={28} />
      </Well>
      <RoundButton name="btn_plus" sign="plus" x={110} y={-14} size={50} />
      <Picture src={items[10000]} w={36} h={36} x={-126} y={-76} />
      <Heading name="lbl_price" size={25} align="left" x={-102} y={-76} w={86} color={INK.gold} />
      <TextButton name="btn_sell" text="出售" size="s" w={150} x={76} y={-76} />
    </node>
  </node>
);

/**
 * The list has the same centre as the store wall and is 24 narrower and 16 lower, so the shelves
 * stay within the picture; move both together. At 396 high it shows two planks of 196. The tabs
 * have anchorY 1, which holds their top at y 226, so a longer column grows downwards.
 */
export default prefab(() => (
  <node name="WarehouseDialog">
    <WarehouseDialog />
    <DialogFrame title="仓库">
      <Tabs
        name="tabs"
        side
        items={['所有', '植物', '食物', '建材']}
        on="onSelectClick"
        w={170}
        x={-427}
        y={226}
        anchorY={1}
      />
      <node x={-430} y={-196} scale={0.3}>
        <Sprite spriteFrame={buildings['10002']} sizeMode="raw" />
      </node>
      <Picture src={scene.store} w={836} h={412} x={92} y={22} />
      <Note text="点击物品可出售" size={20} align="right" x={506} y={246} />
      <ListView name="list" w={812} h={396} x={92} y={22} render="onPlankRender">
        <Shelf />
      </ListView>
      <node x={92}>
        <Nothing text="这里还没有东西" color={INK.main} />
      </node>
      <node y={-232}>
        <Heading text="容量:" size={25} x={-286} w={70} />
        <Progress name="bar_capacity" w={200} h={32} x={-140}>
          <Heading name="lbl_capacity" size={22} w={190} edge={INK.white} />
        </Progress>
        <TextButton name="btn_extend" text="扩建" tone="jade" size="s" w={128} x={36} />
        <Sheet name="nd_offer" tone="amber" w={396} h={66} x={312} active={false}>
          <Reading size={17} x={-23} w={236} />
          <Picture name="icon" w={44} h={44} x={-166} />
          <TextButton name="btn_open" text="开通" tone="coral" size="s" w={92} x={140} scale={0.9} />
        </Sheet>
      </node>
      <Sell />
    </DialogFrame>
  </node>
));
