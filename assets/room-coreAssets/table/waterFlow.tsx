import { type Element, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  CloseButton,
  Figures,
  Heading,
  ListView,
  Note,
  OffCorner,
  Picture,
  Sheet,
  TextButton,
} from '#client/kit/index.ts';
import { FlowingWaterControl } from '#client/room/main/ui/FlowingWaterControl.ts';
import { Layer } from './layer.tsx';

/** Narrow enough for the middle of the table. */
const ROW = { w: 380, h: 44 };
const W = ROW.w + 20;
/** Distance from the middle of a row to the ends of its texts. */
const EDGE = ROW.w / 2 - 10;
/** Visible rows. The list shows whole rows, and starts at its end. */
const ROWS = 7;
const H = ROWS * ROW.h + 116;

const Entry = (): Element => (
  <node {...ROW}>
    <Picture name="stripe" src={R.common.ui.pixel} color={0xf7ecd9} {...ROW} />
    <Note name="lbl_kind" size={18} align="left" x={-EDGE} w={142} h={26} />
    <Note name="lbl_name" size={18} align="left" x={-34} w={116} h={26} />
    <Figures name="lbl_money" size={20} align="right" x={EDGE} w={94} />
  </node>
);

/** The blood game's list of the player's gains and losses, with its button. */
export const WaterFlow = (): Element => (
  <Layer name="layer_waterFlow">
    <FlowingWaterControl />
    <Layer name="clickMask" active={false} />
    <node w={100} h={54}>
      <Widget right={24} top={74} />
      <OffCorner />
      <TextButton name="btn_water" size="s" tone="sky" text="流水" w={100} />
    </node>
    <node name="waterPanel" w={W} h={H} active={false}>
      {/* Below the activities. */}
      <Widget right={24} top={184} />
      <OffCorner />
      <Sheet w={W} h={H}>
        <Heading text="本局流水" y={H / 2 - 27} />
        <ListView name="waterList" w={ROW.w} h={ROWS * ROW.h} y={7} gap={0} render="onRow">
          <Entry />
        </ListView>
        <Note text="合计" size={20} align="left" x={-EDGE} y={34 - H / 2} />
        <Figures name="sumWater_label" size={26} align="right" x={EDGE} y={34 - H / 2} w={240} />
        <CloseButton x={W / 2 - 14} y={H / 2 - 14} />
      </Sheet>
    </node>
  </Layer>
);
