/*
 * Builds the customer service dialog, which shows a mail address with buttons to close or copy.
 * The address has a label of its own, apart from its caption, so it can be read without the
 * caption.
 */
import { prefab } from '#engine';
import { ChatToNoticeDialog } from '#client/activity/notice/ChatToNoticeDialog.ts';
import { DialogFrame, Heading, Note, Reading, TextButton, Well } from '#client/kit/index.ts';

export default prefab(() => (
  <node name="ChatToNoticeDialog">
    <ChatToNoticeDialog />
    <DialogFrame size="s" title="联系客服">
      <Reading text="如有疑问，请联系客服邮箱" size={24} y={80} />
      <Well w={440} h={64} y={10} />
      <Note text="客服邮箱：" x={-160} y={10} />
      <Heading name="wechatID_label" text="help@village.example" size={24} x={40} y={10} />
      <TextButton name="btn_canel" text="关 闭" tone="wood" x={-120} y={-116} />
      <TextButton name="btn_copy" text="复 制" x={120} y={-116} />
    </DialogFrame>
  </node>
));
