/*
 * Builds the customer service chat, with a message list, a hint for an empty chat, and an input
 * field with a send button. Line is the pattern for a message and carries parts for both sides of
 * the talk, so each message uses a subset of them. The list runs in measured mode, since messages
 * differ in height.
 */
import { type Element, prefab } from '#engine';
import { ChatItem } from '#client/activity/onLineServiceDialog/ChatItem.ts';
import { OnLineServiceDialog } from '#client/activity/onLineServiceDialog/OnLineServiceDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Field, ListView, Note, Nothing, Picture, Reading, TextButton, Well } from '#client/kit/index.ts';

const { public: common, ui } = R.common;
/**
 * The user's frame is 12 larger than the face, which leaves a rim of 6 around it.
 */
const FACE = 56;

/** A message of the chat. It grows downwards with its text. */
const Line = (): Element => (
  <node w={940} h={80} anchorY={1}>
    <ChatItem />
    <Picture name="avator_user" src={common.texture.special.face} w={FACE} h={FACE} y={-38}>
      <Picture src={ui.avatar_frame} w={FACE + 12} h={FACE + 12} />
    </Picture>
    <Picture name="avator_service" src={R.common.ui.round_jade} w={FACE} h={FACE + 4} y={-38}>
      <Picture src={ui.sign_chat} w={38} h={38} y={2} />
    </Picture>
    <Picture name="chatBg" src={ui.row} y={-4} anchorY={1}>
      <Reading name="richText" size={22} align="left" anchorX={0.5} />
    </Picture>
    <Picture name="sp_face" w={200} h={150} y={-4} anchorY={1} active={false} />
    <Note name="lbl_time" size={18} />
  </node>
);

/**
 * Neither avatar nor bubble has an x in Line, so both sides start centred and need placing per
 * message.
 */
export default prefab(() => (
  <node name="OnlineServiceDialog">
    <OnLineServiceDialog />
    <DialogFrame title="客 服">
      <Well w={1000} h={420} y={26} />
      <ListView name="sv_input" w={960} h={404} y={26} gap={6} mode="measured" render="onListRender">
        <Line />
      </ListView>
      <Nothing name="lbl_empty" text="有什么可以帮您？请在下方留言" y={26} />
      <Field name="eb_input" w={800} hint="点击输入内容..." maxLength={200} x={-100} y={-226} />
      <TextButton name="btn_send" text="发送" size="s" w={170} x={415} y={-226} />
    </DialogFrame>
  </node>
));
