import { prefab } from '#engine';
import { DialogFrame, INK, Reading, TextButton } from '#client/kit/index.ts';
import { DissoluRoomDialog } from '#client/room/openRoom/dissolu/DissoluRoomDialog.ts';

export default prefab(() => (
  <node name="dissoluRoomDialog">
    <DissoluRoomDialog />
    <DialogFrame title="解散房间" size="s">
      <Reading text="是否同意解散房间？" size={28} color={INK.main} y={50} />
      <Reading text="2人以上同意房间将会解散" size={22} color={INK.soft} y={4} />
      <TextButton name="btn_cancel" text="否" tone="wood" x={-120} y={-112} />
      <TextButton name="btn_sure" text="是" x={120} y={-112} />
    </DialogFrame>
  </node>
));
