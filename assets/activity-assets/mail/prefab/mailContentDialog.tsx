/*
 * Lays out one opened mail with subject, time, letter text and a claim button under
 * MailContentDialog.
 */
import { prefab } from '#engine';
import { MailContentDialog } from '#client/hall/mail/MailContentDialog.ts';
import { DialogFrame, Heading, LongText, Note, Sheet, TextButton } from '#client/kit/index.ts';

/**
 * The sheet is anchored at its top edge, spanning y 124 to -96, so changing its height moves the
 * bottom edge alone.
 */
export default prefab(() => (
  <node name="mailContentDialog">
    <MailContentDialog />
    <DialogFrame title="邮件详情" w={760} h={500}>
      <Heading name="lbl_subject" y={176} w={640} size={30} />
      <Note name="lbl_time" y={142} size={19} />
      <Sheet name="nd_sheet" w={660} h={220} y={124} anchorY={1} />
      <node name="nd_letter">
        <LongText name="lbl_text" w={610} h={186} y={14} />
      </node>
      <TextButton name="btn_get" text="领 取" y={-166} />
    </DialogFrame>
  </node>
));
