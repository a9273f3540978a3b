/*
 * Builds the game notice dialog, whose notice_label is blank until run time and whose bottom
 * button offers a way to close it.
 */
import { prefab } from '#engine';
import { GameNoticeDialog } from '#client/activity/notice/GameNoticeDialog.ts';
import { DialogFrame, Reading, TextButton } from '#client/kit/index.ts';

export default prefab(() => (
  <node name="GameNoticeDialog">
    <GameNoticeDialog />
    <DialogFrame size="m" title="游戏公告">
      <Reading name="notice_label" size={26} w={680} h={280} y={30} />
      <TextButton name="btn_close_down" text="关 闭" y={-180} />
    </DialogFrame>
  </node>
));
