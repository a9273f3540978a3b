/*
 * Lays out the report dialog: the reported player's face and name, three reasons to pick from, a
 * free-text field and a submit button. The reasons share a toggle group and report through
 * onReason with their index as a string.
 */
import { Layout, prefab, ToggleGroup } from '#engine';
import { GameReportDialog } from '#client/activity/gameReport/GameReportDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Avatar, DialogFrame, Field, Heading, Note, Radio, SectionTitle, TextButton } from '#client/kit/index.ts';

/**
 * Reason "0" starts checked, so the dialog opens with a choice made. The hint states the
 * 90-character limit in words, so change it together with maxLength.
 */
export default prefab(() => (
  <node name="gameReportDialog">
    <GameReportDialog />
    <DialogFrame title="举 报">
      <SectionTitle text="举报玩家" x={-478} y={212} size={22} />
      <Avatar face={R.common.public.texture.special.face} size={84} x={-428} y={142} />
      <Note text="玩家昵称:" size={22} align="left" x={-360} y={142} />
      <Heading name="lbl_name" align="left" x={-256} y={143} w={300} />
      <node name="nd_reasons" x={-478} y={58} anchorX={0}>
        <ToggleGroup />
        <Layout spacingX={190} resize="container" />
        <Radio checked data="0" on="onReason" text="" />
        <Radio data="1" on="onReason" text="" />
        <Radio data="2" on="onReason" text="" />
      </node>
      <Field name="edit_text" hint="点击输入详细举报原因，最多90个字符" w={960} h={170} y={-74} maxLength={90} />
      <TextButton name="btn_report" text="举 报" y={-212} />
    </DialogFrame>
  </node>
));
