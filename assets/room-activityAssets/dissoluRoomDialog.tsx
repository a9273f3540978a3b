/*
 * Builds the dialog in which a player votes on dissolving the room, with a no button on the left
 * and a yes button on the right. The controller sits on the root node, so both named buttons are
 * among its descendants.
 */
import { prefab } from '#engine';
import { DialogFrame, INK, Reading, TextButton } from '#client/kit/index.ts';
import { DissoluRoomDialog } from '#client/room/openRoom/dissolu/DissoluRoomDialog.ts';

export default prefab(() => (
  <node name="dissoluRoomDialog">
    <DissoluRoomDialog />
    {/* So low that the votes above it can be seen. */}
    <DialogFrame title="解散房间" size="s" h={284}>
      <Reading text="是否同意解散房间？" size={28} color={INK.main} y={42} />
      <Reading text="2人以上同意房间将会解散" size={22} color={INK.soft} y={0} />
      <TextButton name="btn_cancel" text="否" tone="wood" x={-120} y={-76} />
      <TextButton name="btn_sure" text="是" x={120} y={-76} />
    </DialogFrame>
  </node>
));
