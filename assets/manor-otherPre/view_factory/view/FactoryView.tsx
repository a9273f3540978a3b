/*
 * Builds the factory: a hall with a machine between two tracks, and beside it a column of products
 * that can be dragged onto the machine. The upper track carries the boxes, the lower one the goods
 * with their lamps. FactoryView sits on the root, FactoryHall on the hall, FactoryProduct on a
 * product card and ProductionTip on the tip. Products are filled through onListRender, while boxes
 * and goods are fixed sets of five.
 */
import { type Element, Layout, prefab, Skeleton } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  ButtonText,
  DialogFrame,
  EDGE,
  Figures,
  Heading,
  INK,
  ListView,
  Note,
  Picture,
  PictureButton,
  Progress,
  Reading,
  Sheet,
  TextButton,
} from '#client/kit/index.ts';
import { FactoryHall } from '#client/src/manor/view_factory/FactoryHall.ts';
import { FactoryProduct } from '#client/src/manor/view_factory/FactoryProduct.ts';
import { FactoryView } from '#client/src/manor/view_factory/FactoryView.ts';
import { ProductionTip } from '#client/src/manor/view_factory/ProductionTip.ts';
import { StaffBoard } from '../../parts/staff.tsx';

/**
 * `public` is reserved in modules, hence the new name.
 */
const { ui, public: shared } = R.common;
/**
 * A box comes as two pictures, back and front, so that the icon drawn between them seems to lie
 * inside it.
 */
const { scene, spine, work } = R['manor-res'];
/**
 * The currency picture for opening a box and for speeding up the machine.
 */
const gold = shared.items[10003];

/** The column between the hall and the edge of the dialog. */
const COLUMN = { x: 438, w: 262 } as const;

/** A slot of the upper track: a box, the price of the next slot, or a lock. */
const Box = ({ x }: { x: number }): Element => (
  <node x={x} y={8}>
    <node name="nd_box">
      <Picture src={spine.box.back} y={8} scale={0.9} />
      <Picture name="sp_icon" w={66} h={66} y={30} />
      <Picture src={spine.box.front} y={-6} scale={0.9} />
    </node>
    <PictureButton name="btn_open" face={ui.btn_jade_s} down={ui.btn_jade_s_down} w={104} h={62} y={6}>
      <ButtonText name="label" size={25} x={-18} y={3} edge={EDGE.jade} />
      <Picture src={gold} w={32} h={32} x={20} y={4} />
    </PictureButton>
    <node name="nd_lock">
      <Picture src={spine.box.back} y={8} scale={0.9} opacity={110} />
      <Picture src={spine.box.front} y={-6} scale={0.9} opacity={110} />
      <Picture src={scene.lock} y={-4} />
    </node>
  </node>
);

/**
 * A place on the lower track. The lit lamp lies exactly over the dark one, so showing or hiding
 * `light` is enough to switch it.
 */
const Goods = ({ x }: { x: number }): Element => (
  <node x={x} y={-206} w={120} h={110}>
    <Picture name="sp_icon" w={90} h={90} />
    <Picture src={work.light_off} y={-82} />
    <Picture name="light" src={work.light_on} y={-82} active={false} />
  </node>
);

/**
 * A product card with up to four ingredients. They line up from the left because nd_costs is
 * anchored at 0: four take 4 * 38 = 152 and end at -34 + 152 = 118, inside the card's half width
 * of 131. A fifth would stick out.
 */
const Product = (): Element => (
  <Sheet w={COLUMN.w} h={112}>
    <FactoryProduct />
    <Picture src={ui.cell_legend} w={76} h={76} x={-80} y={12} />
    <Picture name="sp_icon" w={54} h={54} x={-80} y={14} />
    <Reading name="lbl_name" size={20} bold align="left" x={-30} y={38} />
    <Figures name="lbl_time" size={19} color={INK.gold} align="left" x={-30} y={15} />
    <Note name="lbl_stock" size={18} x={-80} y={-38} />
    <node name="nd_costs" x={-34} y={-23} h={50} anchorX={0}>
      <Layout type="horizontal" resize="container" />
      {[0, 1, 2, 3].map(() => (
        <node w={38} h={50}>
          <Picture name="icon" w={34} h={34} y={8} />
          <Figures name="count" size={20} y={-15} edge={INK.white} />
        </node>
      ))}
    </node>
  </Sheet>
);

/**
 * The machine's skeleton has no data here and gets it at run time, unlike the lamp, whose
 * animation is set. Product, lamp and progress bar start hidden, but btn_speedUp doesn't, so the
 * script has to hide it while the machine is idle.
 */
const Machine = (): Element => (
  <node x={125} y={43}>
    <node name="sk_machine" scale={1.06}>
      <Skeleton />
    </node>
    <Picture name="sp_product" w={82} h={82} y={-12} active={false} />
    <node name="sk_light" x={26} y={94} scale={1.1} active={false}>
      <Skeleton data={spine.factory.lamp} loop animation="Animation1" />
    </node>
    <Progress name="pgs_progress" w={196} h={26} y={-155} tone="leaf" dark active={false}>
      <Figures name="ltxt_time" size={18} color={INK.white} edge={EDGE.leaf} />
    </Progress>
    <PictureButton name="btn_speedUp" face={ui.btn_coral_s} down={ui.btn_coral_s_down} w={140} h={54} y={-202}>
      <ButtonText text="加速" size={24} x={-34} y={3} edge={EDGE.coral} />
      <Picture src={gold} w={30} h={30} x={12} y={4} />
      <Figures name="ltxt_need" size={24} x={44} y={3} color={INK.white} edge={EDGE.coral} />
    </PictureButton>
  </node>
);

/**
 * Details of a product. The root is larger than the 1334 by 750 view and so covers it around the
 * panel. The panel's height of 200 is a start value; the layout fits it to the lines shown. Four
 * ingredients take 4 * 62 + 3 * 8 = 272 of its 300.
 */
const Tip = (): Element => (
  <node name="nd_tip" w={2000} h={1200} active={false}>
    <ProductionTip />
    <Picture name="nd_panel" src={ui.sheet} w={300} h={200}>
      <Layout type="vertical" spacingY={8} padding={{ top: 20, bottom: 24 }} resize="container" />
      <Heading name="lbl_name" size={26} w={250} />
      <Reading name="lbl_level" size={20} />
      <Reading name="lbl_stock" size={20} />
      <Reading name="lbl_time" size={20} />
      <node name="nd_costs" h={46}>
        <Layout type="horizontal" spacingX={8} resize="container" />
        {[0, 1, 2, 3].map(() => (
          <node w={62} h={46}>
            <Picture name="icon" w={34} h={34} y={9} />
            <Figures name="count" size={18} y={-16} />
          </node>
        ))}
      </node>
      <Note name="lbl_how" text="拖到机器上即可生产" size={18} />
    </Picture>
  </node>
);

/**
 * The tracks run in opposite directions: box i stands at -63 - 112 * i, from -63 leftwards to
 * -511, and goods i at -479 + 148 * i, from -479 rightwards to 113. Both track animations start
 * paused, so code has to set them going. The order of the nodes is the order of drawing: boxes
 * come after their track and goods after theirs, and nd_held and the tip come last, so a dragged
 * product stays above the hall and the list.
 */
export default prefab(() => (
  <node name="FactoryView" w={1334} h={750}>
    <FactoryView />
    <DialogFrame title=" " w={1218} h={640}>
      <node name="nd_hall" y={15}>
        <FactoryHall />
        <Picture name="wall" src={scene.hall} x={-144} y={-35} />
        <node name="sk_trackRight" x={-257} y={-23} scaleX={0.82}>
          <Skeleton data={spine.factory.track1} loop paused animation="01track1-move" />
        </node>
        <node name="nd_boxes">
          {[0, 1, 2, 3, 4].map((i) => (
            <Box x={-63 - i * 112} />
          ))}
        </node>
        <node name="sk_trackLeft" x={-144} y={-245} scaleX={0.93}>
          <Skeleton data={spine.factory.track2} loop paused animation="06track2-move" />
        </node>
        <node name="nd_goods">
          {[0, 1, 2, 3, 4].map((i) => (
            <Goods x={-479 + i * 148} />
          ))}
        </node>
        <Machine />
        <StaffBoard x={-173} y={161} />
      </node>
      <node y={15}>
        <ListView name="list" render="onListRender" {...COLUMN} y={22} h={440} gap={10}>
          <Product />
        </ListView>
        <TextButton name="btn_harvest" text="一键收取" size="l" {...COLUMN} y={-258} />
      </node>
      <Picture name="nd_held" w={84} h={84} active={false} />
      <Tip />
    </DialogFrame>
  </node>
));
