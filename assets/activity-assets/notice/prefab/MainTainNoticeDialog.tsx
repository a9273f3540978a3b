import { prefab } from '#engine';
import { MainTainNoticeDialog } from '#client/activity/notice/MainTainNoticeDialog.ts';
import { DialogFrame, LongText, TextButton } from '#client/kit/index.ts';

export default prefab(() => (
  <node name="MainTainNoticeDialog">
    <MainTainNoticeDialog />
    <DialogFrame size="m" title="维护公告" close={false}>
      <LongText name="notice_label" size={24} w={690} h={280} y={30} />
      <TextButton name="btn_service" text="联系客服" tone="wood" x={-130} y={-180} />
      <TextButton name="btn_exitGame" text="退出游戏" x={130} y={-180} />
    </DialogFrame>
  </node>
));
