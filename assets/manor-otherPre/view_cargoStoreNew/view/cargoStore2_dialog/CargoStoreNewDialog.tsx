/*
 * Builds the cargo store dialog: the road with the van and today's remaining goal on the left, the
 * day's progress with its step rewards on top, and the list of orders below. The order list is
 * filled through onOrderListRender, and the goods list inside an order through onGoodsListRender.
 * CargoStoreNewDialog, OrderInfoItem and GoodsNewItem are attached to the dialog, an order and a
 * good, and they reach the parts by node name. On the road, the five small pictures of the load
 * come before the van, so the van is drawn over them.
 */
import { type Element, Layout, Mask, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import {
  DialogFrame,
  Figures,
  GotMark,
  Heading,
  INK,
  ListView,
  Note,
  Picture,
  Progress,
  RedDot,
  Sheet,
  Tag,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import { CargoStoreNewDialog } from '#client/src/manor/view_cargoStoreNew/CargoStoreNewDialog.ts';
import { goodsNewItem as GoodsNewItem } from '#client/src/manor/view_cargoStoreNew/goodsNewItem.ts';
import { orderInfoItem as OrderInfoItem } from '#client/src/manor/view_cargoStoreNew/orderInfoItem.ts';

/**
 * `public` can't be a variable name in a module, hence `shared`.
 */
const { ui, public: shared } = R.common;
const { scene } = R['manor-res'];
/**
 * Size of an order, used for the node and both of its backgrounds so that they match.
 */
const ROW = { w: 868, h: 104 } as const;
/**
 * One entry for each step reward of the day. The values aren't read; the length sets the number of
 * labels and steps and their spacing.
 */
const STEPS = [0, 1, 2, 3, 4, 5];
/** Width of the day's progress bar. */
const BAR = 780;

/** The road before the station, with the time left of the day. */
const Yard = (): Element => (
  <node x={-460}>
    <Picture src={scene.road} y={130} />
    <node name="sp_mask" w={242} h={230} y={130} active={false}>
      <Mask />
      <node name="sp_vanShadow" y={-62}>
        <node name="sp_van">
          {[0, 1, 2, 3, 4].map((i) => (
            <Picture w={38} h={38} x={-51 + i * 12} y={29 + (i % 2) * 5} active={false} />
          ))}
        </node>
        <Picture src={scene.van} scale={0.9} />
      </node>
    </node>
    <Sheet w={248} h={276} y={-142}>
      <Note text="今日目标还差" size={21} y={92} />
      <Heading name="lbl_count" size={46} y={46} color={INK.gold} />
      <Picture src={ui.pixel} color={0xe9d2a8} w={196} h={2} y={2} />
      <Note text="次日重置" size={21} y={-40} />
      <Figures name="lbl_time" size={30} y={-80} />
    </Sheet>
  </node>
);

/**
 * A step reward on the progress bar. The select_bg picture is 68 wide and lies over the 62 of
 * normal_bg, so it hides it when shown. The got mark and the red dot stay outside itemInfo, so
 * changes to that node don't touch them.
 */
const Step = (place: Place): Element => (
  <node {...place} w={66} h={66}>
    <Button tween_transition />
    <node name="itemInfo">
      <Picture name="normal_bg" src={ui.cell_common} w={62} h={62} />
      <Picture name="select_bg" src={ui.cell_legend} w={68} h={68} />
      <Picture name="sp_icon" w={36} h={36} y={6} />
      <Figures name="lbl_num" size={18} y={-19} color={INK.white} edge={INK.main} />
    </node>
    <GotMark name="nd_get" x={20} y={18} active={false} />
    <RedDot name="red_point" x={28} y={28} active={false} />
  </node>
);

/**
 * The inner node starts where the bar starts: the bar is centred at BAR / 2 = 390 and so runs from
 * 0 to 780. Step i stands at (i + 1) * 780 / 6, which gives 130 for the first and 780, the end of
 * the bar, for the last. The labels in nd_orderNum get no position here and stay stacked at 0
 * until code spreads them.
 */
const Day = (): Element => (
  <node x={-276} y={160}>
    <Note text="今日完成" size={18} x={-8} y={34} />
    <Heading name="lbl_dayNum" size={34} x={-8} y={2} color={INK.good} />
    <node x={46}>
      <Progress name="pg_progressBg" w={BAR} h={20} x={BAR / 2} tone="leaf" />
      <node name="nd_orderNum" y={-24}>
        {STEPS.map(() => (
          <node>
            <Figures name="label" size={18} color={INK.soft} />
          </node>
        ))}
      </node>
      <node name="nd_item" y={50}>
        {STEPS.map((_, i) => (
          <Step x={((i + 1) * BAR) / STEPS.length} />
        ))}
      </node>
    </node>
  </node>
);

/**
 * Stock and demand meet at x 0: lbl_have is aligned right and lbl_need left, so they read as one
 * figure. The class is imported under a capitalised name because JSX takes a lower-case tag for a
 * built-in element.
 */
const Good = (): Element => (
  <node w={66} h={84}>
    <GoodsNewItem />
    <Picture name="spf_icon" w={50} h={50} y={12} />
    <Figures name="lbl_have" size={18} align="right" x={0} y={-28} />
    <Figures name="lbl_need" size={18} align="left" x={0} y={-28} color={INK.soft} />
    <GotMark name="sp_complete" x={20} y={30} scale={0.8} active={false} />
  </node>
);

/**
 * Picture and figures have no names, so code has to tell them apart by order or type.
 */
const Reward = (): Element => (
  <node w={56} h={84}>
    <Picture w={40} h={40} y={10} />
    <Figures size={18} y={-28} w={52} color={INK.gold} />
  </node>
);

/**
 * An order has two faces: nd_oparte with goods, rewards and buttons, and nd_speed with the waiting
 * time after a cancellation, hidden at first. The nd_goods row and the sv_goods list begin at the
 * same left edge, -161 - 165 = -326, and the list holds five goods, 5 * 66 = 330. The well behind
 * the rewards belongs to nd_customer: -380 + 502 = 122, the x of nd_reward. Moving one without the
 * other pulls them apart. The buttons btn_free and btn_pay share one spot.
 */
const Order = (): Element => (
  <node name="orderInfoItem" {...ROW}>
    <OrderInfoItem />
    <Picture name="itemBg" src={ui.row} {...ROW} />
    <Picture name="itemBg2" src={ui.row_on} {...ROW} />
    <node name="nd_customer" x={-380}>
      <Well w={226} h={84} x={502} y={1} />
      <Picture name="sp_head" w={84} h={84} y={10} />
      <Tag name="nameBg" text="" tone="jade" w={74} y={-38} />
    </node>
    <node name="nd_oparte">
      <node name="nd_goods" x={-326} anchorX={0} h={84}>
        <Layout type="horizontal" resize="container" />
        <Good />
      </node>
      <node name="nd_reward" x={122} h={84}>
        <Layout type="horizontal" resize="container" />
        <Reward />
      </node>
      <TextButton name="btn_cancel" text="删除" tone="wood" size="s" w={84} x={282} />
      <TextButton name="btn_delivery" text="送货" size="s" w={96} x={376} />
      <ListView name="sv_goods" across w={330} h={84} x={-161} gap={0} render="onGoodsListRender">
        <Good />
      </ListView>
    </node>
    <node name="nd_speed" active={false}>
      <Note text="该订单已取消，下个订单将会出现在：" size={21} x={-170} y={20} />
      <node name="sp_timeBg" x={-170} y={-18}>
        <Heading name="lbl_time" size={28} color={INK.gold} />
      </node>
      <node name="buttons" x={270} y={-14}>
        <TextButton name="btn_free" text="免费" tone="jade" size="s" w={124}>
          <Figures name="lbl_freeCnt" size={20} y={43} color={INK.soft} />
        </TextButton>
        <TextButton name="btn_pay" text="加速" tone="coral" size="s" w={124}>
          <Picture src={shared.items[10003]} w={30} h={30} x={-16} y={44} />
          <Figures name="lbl_num" size={20} align="left" x={4} y={43} />
        </TextButton>
      </node>
    </node>
  </node>
);

/**
 * Three orders take 3 * 104 + 2 * 8 = 328 of the list's 370, so the top of a fourth shows.
 */
export default prefab(() => (
  <node name="CargoStoreNewDialog">
    <CargoStoreNewDialog />
    <DialogFrame title="货栈" w={1218} h={640}>
      <Yard />
      <Day />
      <node name="nd_center" x={134} y={-86}>
        <Well w={896} h={388} />
        <ListView name="sv_order" w={876} h={370} gap={8} render="onOrderListRender">
          <Order />
        </ListView>
      </node>
    </DialogFrame>
  </node>
));
