/*
 * Lays out the planting screen over the full view: a tip at the top, a tray at the bottom, a close
 * corner with the staff panel at the left, and a seed bubble. The tray holds two panels in one
 * place, seeds and tools, of which the tools start hidden. Widgets pin the parts to the screen's
 * edges, so they keep their margins when the view's size changes.
 */
import { BlockInput, type Element, Layout, prefab, Sprite, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  Bubble,
  ButtonText,
  EDGE,
  Heading,
  Hint,
  INK,
  Note,
  OffCorner,
  Picture,
  Reading,
  Sheet,
  TextButton,
} from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import { PlantView } from '#client/src/manor/view_plant/PlantView.ts';
import { SeedBubble } from '#client/src/manor/view_plant/SeedBubble.ts';
import { Staff } from '../../../parts/staff.tsx';

const { ui } = R.common;
const { farmland, work } = R['manor-res'];
/** Height of the tray. */
const TRAY = 188;
/**
 * Size of a tray cell. At 118 high it leaves 35 above and below in a tray of 188, before the shift
 * of 4 that the cells are given.
 */
const CELL = { w: 112, h: 118 } as const;
/** Margin at the sides, which keeps the cells off the brass corners. */
const ASIDE = 54;

/** `rise`: distance above the middle, to leave room for a name. */
const Cell = ({ icon, rise = 16, ...place }: Place & { icon: typeof work.sickle; rise?: number }): Element => (
  <Sheet {...CELL} {...place}>
    <Picture name="sp_icon" src={icon} w={72} h={72} y={rise} />
    <Note name="lbl_name" size={20} bold color={INK.main} y={-40} w={CELL.w - 2} h={26} />
    <ButtonText name="lbl_level" size={22} y={14} color={INK.white} edge={EDGE.coral} />
  </Sheet>
);

/**
 * The three info lines share one node of fixed height 76, so the vertical layout treats them as a
 * single block between the name and the description. Their own offsets of 26, 0 and -26 stay
 * untouched by it.
 */
const About = (): Element => (
  <node name="SeedBubble" active={false}>
    <SeedBubble />
    <Bubble w={236} h={132}>
      <node h={120}>
        <Layout type="vertical" spacingY={3} resize="container" />
        <Heading name="lbl_name" size={25} />
        <node name="nd_seedInfo" h={76}>
          <Reading name="lbl_price" size={19} y={26} />
          <Reading name="lbl_sum" size={19} />
          <Reading name="lbl_time" size={19} y={-26} />
        </node>
        <Reading name="lbl_desc" size={20} w={200} color={INK.gain} />
      </node>
    </Bubble>
  </node>
);

/**
 * The seed panel's width of 200 is only a start, as its layout resizes it to its cells: three
 * cells would give 3 * 112 + 2 * 10 + 2 * 54 = 464. The tools panel has no layout and keeps its
 * 480. Both block input, so a touch on the tray doesn't reach what lies beneath. The nd_held node
 * comes after the tray to be drawn above it, and its sprite has no picture yet.
 */
export default prefab(() => (
  <node name="PlantView" w={1334} h={750}>
    <Widget left={0} right={0} top={0} bottom={0} />
    <PlantView />
    <node>
      <Widget top={164} />
      <Hint name="lbl_plantTips" w={620} />
    </node>
    <node name="nd_seedList" h={TRAY}>
      <Widget bottom={6} />
      <Picture name="nd_seeds" src={ui.dialog} w={200} h={TRAY}>
        <BlockInput />
        <Layout type="horizontal" spacingX={10} padding={{ left: ASIDE, right: ASIDE }} resize="container" />
        <Cell name="nd_seed" icon={farmland.seedIcon[1]} y={4} active={false} />
      </Picture>
      <Picture name="nd_tools" src={ui.dialog} w={480} h={TRAY} active={false}>
        <BlockInput />
        <Cell name="btn_tool" icon={work.sickle} rise={0} x={-130} y={4} />
        <TextButton name="btn_harvest" text="一键收获" x={76} y={4} w={220} />
      </Picture>
    </node>
    <node>
      <Widget left={150} top={190} />
      <OffCorner />
      <Staff />
    </node>
    <node name="nd_held" w={84} h={84} active={false}>
      <Sprite />
    </node>
    <About />
  </node>
));
