/*
 * Lays out the dialog that sells stamina: one featured offer on an amber sheet at the left and a
 * list of further items at the right. Each list row carries its own PowerItem component, while
 * PowerNotEnoughDialog sits on the root and its onRow handler is named as the list's renderer.
 */
import { prefab } from '#engine';
import { PowerItem } from '#client/activity/powerAboutDialog/PowerItem.ts';
import { PowerNotEnoughDialog } from '#client/activity/powerAboutDialog/PowerNotEnoughDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Figures, INK, ListView, Picture, Reading, Row, Sheet, TextButton } from '#client/kit/index.ts';

/**
 * The rename to shared is required, because public is a reserved word in a module and cannot be a
 * variable name.
 */
const { public: shared, ui } = R.common;
/**
 * Used for both the list and its rows, so a row always spans the full list.
 */
const W = 440;

/**
 * Two rows of 142 and a gap of 16 come to exactly 300, the list's height. The name btn_buy occurs
 * on the sheet and again in the row, so a search by name has to start from the right parent.
 */
export default prefab(() => (
  <node name="PowerNotEnoughDialog">
    <PowerNotEnoughDialog />
    <DialogFrame size="m" title="元气体力包">
      <Reading text="补充爱心，元气满满，冲刺最高分！" size={24} y={186} />
      <Sheet tone="amber" w={270} h={300} x={-226} y={0}>
        <Picture src={ui.rays} w={230} h={230} y={36} opacity={150} />
        <Picture src={shared.items[99]} w={132} h={132} y={40} />
        <Figures name="label_power" size={38} color={INK.gain} edge={INK.white} x={74} y={-8} />
        <Figures name="label_cost" size={26} color={INK.gold} y={-58} w={200} />
        <TextButton name="btn_buy" text="立即购买" size="s" w={170} y={-108} />
      </Sheet>
      <ListView name="node_prop" w={W} h={300} x={150} render="onRow" gap={16}>
        <Row w={W} h={142}>
          <PowerItem />
          <Picture src={shared.items[99]} w={84} h={84} x={-160} />
          <Reading name="lab_name" size={26} bold align="left" x={-106} w={110} h={34} />
          <Picture src={shared.items[5]} w={34} h={34} x={10} />
          <Figures name="lab_price" size={26} x={57} w={62} />
          <TextButton name="btn_buy" text="购买" tone="jade" size="s" w={110} x={146} />
        </Row>
      </ListView>
      <TextButton name="btn_cannel" text="取 消" tone="wood" y={-198} />
    </DialogFrame>
  </node>
));
