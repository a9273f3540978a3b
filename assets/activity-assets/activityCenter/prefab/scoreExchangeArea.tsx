/*
 * Lays out the page where points are exchanged for goods: the player's balance at the top right
 * and a three-column list of cards below. One card is written out as the list's item, with its own
 * script, and the list is given its render handler by name, so renaming onItemRender has to be
 * done on both sides.
 */
import { Layout, prefab } from '#engine';
import { ScoreExchangeArea } from '#client/activity/activityCenter/ScoreExchangeArea.ts';
import { ScoreExchItem } from '#client/activity/activityCenter/ScoreExchItem.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, Heading, INK, ListView, Picture, Reading, Sheet, Tag, TextButton } from '#client/kit/index.ts';
import { ACTIVITY } from '../../parts/activity.tsx';

const { cell_fine } = R.common.ui;
const { icon_score } = R.common.public.texture.prop;
/**
 * Three cards with two gaps of 12 take 3 * 262 + 24 = 810, which has to fit the list width of
 * ACTIVITY.w - 10.
 */
const CARD = { w: 262, h: 204 };

/**
 * The balance line is anchored at its right edge, so a longer number pushes it to the left.
 * node_comp covers the place of btn_get and starts hidden.
 */
export default prefab(() => (
  <node name="scoreExchangeArea" {...ACTIVITY}>
    <ScoreExchangeArea />
    <Heading text="积分兑换" size={30} color={INK.gold} align="left" x={-410} y={214} />
    <node x={404} y={214} h={40} anchorX={1}>
      <Layout spacingX={6} resize="container" />
      <Reading text="完成每日消费任务获得积分，当前拥有" size={22} />
      <Picture src={icon_score} w={40} h={40} />
      <Reading text=":" size={22} />
      <Figures name="lab_num" size={28} color={INK.gold} />
    </node>
    <ListView name="scrollView" render="onItemRender" columns={3} w={ACTIVITY.w - 10} h={424} y={-34} gap={12}>
      <node {...CARD}>
        <ScoreExchItem />
        <Sheet {...CARD} />
        <Heading name="lab_prop_num" y={76} size={23} w={240} />
        <Picture src={cell_fine} y={12} w={88} h={88} />
        <Picture name="node_icon" y={12} />
        <TextButton name="btn_get" text="兑 换" size="s" w={118} x={60} y={-66} />
        <node name="node_comp" x={60} y={-66} active={false}>
          <Tag text="已兑换" tone="leaf" w={96} />
        </node>
        <Picture src={icon_score} x={-96} y={-64} w={40} h={40} />
        <Figures name="lab_score_num" x={-74} y={-64} size={25} w={74} align="left" color={INK.gold} />
      </node>
    </ListView>
  </node>
));
