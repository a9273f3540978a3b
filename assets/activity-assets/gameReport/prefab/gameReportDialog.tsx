import { Layout, prefab, ToggleGroup } from '#engine';
import { GameReportDialog } from '#client/activity/gameReport/GameReportDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { Avatar, DialogFrame, Field, Heading, Note, Radio, SectionTitle, TextButton } from '#client/kit/index.ts';

export default prefab(() => (
  <node name="gameReportDialog">
    <GameReportDialog />
    <DialogFrame title="举 报">
      <SectionTitle text="举报玩家" x={-470} y={206} size={22} />
      <Avatar face={R.common.public.texture.special.face} size={84} x={-420} y={134} />
      <Note text="玩家昵称:" size={22} align="left" x={-350} y={134} />
      <Heading name="lbl_name" align="left" x={-246} y={135} w={300} />
      <node name="nd_reasons" x={-450} y={56} anchorX={0}>
        <ToggleGroup />
        <Layout spacingX={190} resize="container" />
        <Radio checked data="0" on="onReason" text="" />
        <Radio data="1" on="onReason" text="" />
        <Radio data="2" on="onReason" text="" />
      </node>
      <Field name="edit_text" hint="点击输入详细举报原因，最多90个字符" w={960} h={180} y={-70} maxLength={90} />
      <TextButton name="btn_report" text="举 报" y={-212} />
    </DialogFrame>
  </node>
));
