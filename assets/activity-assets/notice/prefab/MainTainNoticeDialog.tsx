/*
 * Builds the maintenance notice dialog. The frame's close control is turned off, which leaves
 * contacting service and exiting the game as the choices offered here; the notice text is set at
 * run time.
 */
import { prefab } from '#engine';
import { MainTainNoticeDialog } from '#client/activity/notice/MainTainNoticeDialog.ts';
import { DialogFrame, LongText, Sheet, TextButton } from '#client/kit/index.ts';

export default prefab(() => (
  <node name="MainTainNoticeDialog">
    <MainTainNoticeDialog />
    <DialogFrame size="m" title="维护公告" close={false}>
      <Sheet w={720} h={290} y={26} />
      <LongText name="notice_label" size={24} w={660} h={246} y={27} />
      <TextButton name="btn_service" text="联系客服" tone="wood" x={-130} y={-180} />
      <TextButton name="btn_exitGame" text="退出游戏" x={130} y={-180} />
    </DialogFrame>
  </node>
));
