/*
 * Lays out a card game in which the player turns two cards whose multipliers are multiplied
 * together. A header line shows the starting amount, and a list with seven columns repeats Card
 * for the cards below it. The size comes from CARD.play, so the back and the light follow the
 * card.
 */
import { type Element, Layout, prefab } from '#engine';
import { DailyGiveAwayGoldPokerItem } from '#client/activity/dailyGiveAway/DailyGiveAwayGoldPokerItem.ts';
import { DailyGiveAwayGoldRewardDialog } from '#client/activity/dailyGiveAway/DailyGiveAwayGoldRewardDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  CARD,
  CardParts,
  DialogFrame,
  Figures,
  Heading,
  INK,
  ListView,
  Picture,
  Reading,
  Well,
} from '#client/kit/index.ts';

const { ui } = R.common;
const { w, h } = CARD.play;

/**
 * The back comes after CardParts and has the full card size, so it covers the face until it is
 * hidden. The light is 10 larger each way, which leaves a rim of 5 around the card, and starts
 * hidden.
 */
const Card = (): Element => (
  <node w={w} h={h}>
    <DailyGiveAwayGoldPokerItem />
    <CardParts kind="play" />
    <Picture name="nd_bg_back" w={w} h={h} />
    <Picture name="nd_light" src={ui.cell_chosen} w={w + 10} h={h + 10} active={false} />
  </node>
);

/**
 * The header is split into separate texts inside a resizing layout, so a longer amount pushes the
 * unit and the words after it along and the whole line stays centred.
 */
export default prefab(() => (
  <node name="dailyGiveAwayGoldRewardDialog">
    <DailyGiveAwayGoldRewardDialog />
    <DialogFrame title="幸运扑克" help="btn_rule">
      <node y={204} h={46}>
        <Layout resize="container" spacingX={6} />
        <Heading text="初始金额" size={26} />
        <Figures name="lbl_startBean" size={40} color={INK.gain} />
        <Heading name="lbl_unit" size={28} color={INK.gain} />
        <Heading text="游戏豆，" size={26} />
        <Reading text="翻两张牌，倍数相乘" size={22} color={INK.soft} />
      </node>
      <Well w={1000} h={440} y={-50} />
      <ListView
        name="comp_pokerList"
        render="onRenderList"
        mode="keep"
        columns={7}
        gap={{ x: 40, y: 12 }}
        w={960}
        h={410}
        y={-50}
      >
        <Card />
      </ListView>
    </DialogFrame>
  </node>
));
