/*
 * Lays out the daily giveaway dialog as three purse rows: gold on top, then silver, then copper.
 * Row builds every state a purse can be in, one on top of the other: plain or highlighted, a
 * continuous bar or a bar with five steps, and three kinds of button. What starts hidden is marked
 * inactive, so changing a row's look means switching nodes on and off rather than rebuilding it.
 */
import { type Element, Layout, prefab, type SpriteFrame } from '#engine';
import { DailyGiveAwayDialog } from '#client/activity/dailyGiveAway/DailyGiveAwayDialog.ts';
import { DailyGiveAwayPurseItem } from '#client/activity/dailyGiveAway/DailyGiveAwayPurseItem.ts';
import { R } from '#client/core/common/reference/R.ts';
import type { AssetRoute } from '#client/framework/res/res-route.ts';
import {
  ButtonText,
  DialogFrame,
  EDGE,
  Figures,
  Heading,
  INK,
  Note,
  Picture,
  PictureButton,
  Progress,
  Sheet,
  TextButton,
} from '#client/kit/index.ts';
import { Rocking } from '#client/kit/Rocking.ts';

const { ui } = R.common;
const { prize } = R['activity-assets'].texture;

/**
 * Rows are placed 162 apart, which leaves a gap of 12 between them.
 */
const ROW = 150;
const BAR = 560;
const BAR_X = -6;
/**
 * The 24 held back leaves room for the last marker: a step is (560 - 24) / 5 = 107.2, so marker 5
 * is centred at 536 and, being 42 wide, ends at 557, inside the bar.
 */
const STEP = (BAR - 24) / 5;
/**
 * Numbering starts at 1 because the value is both printed on the marker and multiplied by STEP.
 * Five matches the five pickups that the gold and silver rows ask for in their texts.
 */
const STEPS = [1, 2, 3, 4, 5] as const;

/** Length of the progress bar up to a step. */
const fillOf = (step: number): number => (step === 1 ? STEP - 2 : STEP - 17);

type Face = AssetRoute<SpriteFrame>;

interface RowProps {
  /**
   * The heading shown to the player, not the name of a node.
   */
  name: string;
  /** How the player opens the bag. */
  way: string;
  /**
   * The closed bag, shown while the row is not highlighted.
   */
  purse: Face;
  /**
   * The open bag, which covers the closed one when the row is highlighted.
   */
  open: Face;
  y: number;
}

/**
 * The group nd_otherProgress starts at the bar's left end, -6 - 280 = -286, so its children count
 * from there and line up with comp_progress. Each child of pg_area holds a check mark and the fill
 * to its left. The first fill runs from 2 to 107.2; the second from 124.2 to 214.4, starting
 * within the first marker, whose edge is at 128.2. The three buttons share one place, and only
 * btn_wait starts visible, so showing another means hiding it.
 */
const Row = ({ name, way, purse, open, y }: RowProps): Element => (
  <node w={1000} h={ROW} y={y}>
    <DailyGiveAwayPurseItem />
    <Sheet w={1000} h={ROW} />
    <Picture src={purse} w={146} h={146} x={-392} y={3} />
    <node name="nd_highLight" active={false}>
      <Sheet tone="amber" w={1000} h={ROW} />
      <Picture src={ui.rays} w={170} h={170} x={-392} />
      <Picture src={open} w={146} h={146} x={-392} y={3}>
        <Rocking />
      </Picture>
    </node>
    <Heading text={name} size={33} align="left" x={-286} y={33} />
    <Note name="lbl_way" text={way} size={21} align="left" x={-166} y={31} />
    <Progress name="comp_progress" w={BAR} h={38} x={BAR_X} y={-22}>
      <Figures name="lbl_pgNum" size={24} color={INK.white} edge={EDGE.amber} />
    </Progress>
    <node name="nd_otherProgress" x={BAR_X - BAR / 2} y={-22} active={false}>
      <Picture src={ui.groove} w={BAR} h={30} x={BAR / 2} />
      {STEPS.map((step) => (
        <Picture src={ui.round_wood} w={42} h={44} x={step * STEP} y={-1}>
          <Figures text={String(step)} size={21} y={2} color={INK.white} />
        </Picture>
      ))}
      <node name="pg_area">
        {STEPS.map((step) => (
          <node x={step * STEP} y={-1}>
            <Picture src={ui.fill_amber} w={fillOf(step)} h={24} x={-fillOf(step) / 2} y={1} />
            <Picture src={ui.round_amber} w={42} h={44}>
              <Picture src={ui.sign_check} w={30} h={30} y={2} />
            </Picture>
          </node>
        ))}
      </node>
    </node>
    <PictureButton name="btn_wait" face={ui.btn_off_m} w={160} h={72} x={398} y={4}>
      <ButtonText text="领 取" y={4} edge={0x4b4541} />
    </PictureButton>
    <TextButton name="btn_getReward" text="领 取" w={160} x={398} y={4} active={false} />
    <TextButton name="btn_tvGetReward" tone="jade" w={174} x={398} y={4} active={false}>
      <node h={34} y={4}>
        <Layout resize="container" spacingX={4} />
        <Picture src={ui.sign_play} w={30} h={30} />
        <ButtonText text="视频领取" size={26} edge={EDGE.jade} />
      </node>
    </TextButton>
    <Figures name="lbl_tvEndTime" size={19} x={398} y={-54} color={INK.soft} />
  </node>
);

/**
 * The order of the rows in nd_purseList is gold, silver, copper. They carry no node names of their
 * own, so code that picks a row by index depends on this order.
 */
export default prefab(() => (
  <node name="dailyGiveAwayDialog">
    <DailyGiveAwayDialog />
    <DialogFrame title="每日赠送" help="btn_rules">
      <node name="nd_purseList" y={-18}>
        <Row name="金钱袋" way="领取5次银钱袋可开启" purse={prize.purse_gold} open={prize.purse_gold_open} y={162} />
        <Row name="银钱袋" way="领取5次铜钱袋可开启" purse={prize.purse_silver} open={prize.purse_silver_open} y={0} />
        <Row name="铜钱袋" way="每小时可领取一次" purse={prize.purse_copper} open={prize.purse_copper_open} y={-162} />
      </node>
    </DialogFrame>
  </node>
));
