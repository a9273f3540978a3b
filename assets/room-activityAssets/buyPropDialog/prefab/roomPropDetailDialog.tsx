/*
 * Shows one prop in a small window, with its picture at the left and its texts at the right.
 */
import { prefab } from '#engine';
import { RoomPropDetailDialog } from '#client/activity/buyPropDialog/RoomPropDetailDialog.ts';
import { DialogFrame, Heading, Picture, Reading, Sheet } from '#client/kit/index.ts';

/**
 * lab_title_copy is the heading and lab_title the longer text below it. With anchorY 1 that text
 * keeps its top at y 30 and grows downwards, away from the heading.
 */
export default prefab(() => (
  <node name="roomPropDetailDialog">
    <RoomPropDetailDialog />
    <DialogFrame size="s" title="道具详情">
      <Sheet tone="amber" w={150} h={150} x={-172} y={-8}>
        <Picture name="icon" w={110} h={110} />
      </Sheet>
      <Heading name="lab_title_copy" size={30} align="left" x={-72} y={64} />
      <Reading name="lab_title" size={21} align="left" anchorY={1} x={-72} y={30} w={310} />
    </DialogFrame>
  </node>
));
