/*
 * Draws a lucky draw board: fourteen prize cells in a ring around a well with two draw buttons and
 * a switch to skip the animation. PLACES fixes the order of the ring, Cell turns an index into a
 * position, and JOINTS puts hidden sparks in the gaps between cells. Highlights and sparks start
 * at opacity 0.
 */
import { type Element, Layout } from '#engine';
import { LuckyCountinuationRewadItem } from '#client/activity/luckyContinuation/LuckyCountinuationRewadItem.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import {
  ButtonText,
  CheckBox,
  EDGE,
  Note,
  Picture,
  PictureButton,
  RoundButton,
  Sheet,
  Well,
} from '#client/kit/index.ts';

const { ui, public: shared } = R.common;
const CELL = { w: 142, h: 122 };
/** Height of the middle row, which holds the buttons and a note. */
const MIDDLE = 138;
const GAP = 8;
/** Distance from the middle row to the next. */
const ROW = (MIDDLE + CELL.h) / 2 + GAP;
/**
 * The ring adapts to this number, but the well, which spans the four inner columns, and the five
 * joint columns are written for six and must change with it.
 */
const COLUMNS = 6;

/** Positions around the board: along the top, down, back along the bottom, and up. */
const PLACES = [
  ...Array.from({ length: COLUMNS }, (_, column) => [column, 0]),
  [COLUMNS - 1, 1],
  ...Array.from({ length: COLUMNS }, (_, column) => [COLUMNS - 1 - column, 2]),
  [0, 1],
] as [column: number, row: number][];

/**
 * Neighbouring indices are neighbouring cells, and prize13 touches prize0, so counting up runs
 * clockwise without a jump. Index 9 is column 3 of row 2, which gives x = (3 - 2.5) * 150 = 75 and
 * y = -138.
 */
const Cell = ({ index }: { index: number }): Element => {
  const [column, row] = PLACES[index]!;
  const x = (column - (COLUMNS - 1) / 2) * (CELL.w + GAP);
  // The two side cells are as tall as the middle row, so they line up with the well between them.
  const size = { w: CELL.w, h: row === 1 ? MIDDLE : CELL.h };
  return (
    <Sheet name={`prize${index}`} {...size} x={x} y={(1 - row) * ROW}>
      <LuckyCountinuationRewadItem />
      <Button />
      <Picture name="nd_highLight" src={ui.cell_chosen} {...size} opacity={0} />
      <Picture name="nd_propIcon" w={58} h={58} y={24} />
      <Note name="lbl_reward" size={18} bold y={-32} w={CELL.w - 8} h={46} />
    </Sheet>
  );
};

/**
 * The tone becomes part of the picture keys, such as btn_jade_m and btn_jade_m_down, so it can
 * only be one that has both pictures and an EDGE colour.
 */
const Draw = ({ name, text, x, tone }: { name: string; text: string; x: number; tone: 'jade' | 'amber' }): Element => (
  <PictureButton name={name} face={ui[`btn_${tone}_m`]} down={ui[`btn_${tone}_m_down`]} w={184} h={84} x={x} y={19}>
    <ButtonText text={text} size={27} edge={EDGE[tone]} y={18} />
    <node name="row" h={30} y={-14}>
      <Layout resize="container" spacingX={4} />
      <Picture src={shared.items[5]} w={26} h={26} />
      <ButtonText name="lbl_drawPrice" size={23} edge={EDGE[tone]} />
    </node>
  </PictureButton>
);

/** Points where four cells meet. */
const JOINTS = [1, -1].flatMap((side) =>
  [-2, -1, 0, 1, 2].map((column) => ({ x: column * (CELL.w + GAP), y: (side * (MIDDLE + GAP)) / 2 })),
);

/** The board with its prizes around the two buttons. */
export const Streak = (place: { x?: number; y?: number }): Element => (
  <node {...place}>
    <node name="nd_rewardArea">
      {PLACES.map((_, index) => (
        <Cell index={index} />
      ))}
    </node>
    <Well w={4 * CELL.w + 3 * GAP} h={MIDDLE}>
      <Draw name="btn_drawOne" text="夺宝1次" tone="jade" x={-136} />
      <Draw name="btn_drawTen" text="夺宝10次" tone="amber" x={62} />
      <CheckBox name="btn_aniContinue" on="onSkip" x={226} y={28} />
      <Note text="跳过动画" size={18} x={226} y={-6} />
      <Note text="好运连连每日参与次数上限为100次，凌晨0点刷新" size={18} y={-49} />
    </Well>
    <RoundButton name="btn_rules" sign="help" size={44} x={-270} y={19} />
    <node name="nd_starLightArea">
      {JOINTS.map((place) => (
        <Picture src={R['activity-assets'].texture.gift.spark} w={34} h={34} {...place} opacity={0} />
      ))}
    </node>
  </node>
);
