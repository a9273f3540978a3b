/*
 * Lays out the dialog for renaming the manor: a text field and, below it, a free way by video and
 * a paid way with its price. The field's length limit comes from the farm name module, so the
 * input can't drift from that constant.
 */
import { Layout, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Field, Figures, Note, Picture, TextButton } from '#client/kit/index.ts';
import { LONGEST_FARM_NAME } from '#client/src/manor/core/player/farmName.ts';
import { ChangeNameDialog } from '#client/src/manor/view_role/ChangeNameDialog.ts';

const { items } = R.common.public;
const { ui } = R.common;

/**
 * Each way is a node that holds its button together with the line below, so switching off btn_free
 * or btn_diamond takes both away. Side by side they need 2 * 210 + 44 = 464.
 */
export default prefab(() => (
  <node name="ChangeNameDialog">
    <ChangeNameDialog />
    <DialogFrame title="庄园名称" w={620} h={420}>
      <Note name="lbl_write" text="修改庄园名称" size={22} bold y={118} w={400} />
      <Field name="eb_input" hint="点击开始输入" w={420} h={66} y={60} maxLength={LONGEST_FARM_NAME} />
      <node y={-78} h={130}>
        <Layout resize="container" spacingX={44} />
        <node name="btn_free" w={210} h={130}>
          <TextButton name="btn_watch" text="免费修改" icon={ui.sign_play} tone="jade" w={210} y={18} />
          <Note name="lbl_free" size={19} y={-42} w={200} />
        </node>
        <node name="btn_diamond" w={210} h={130}>
          <TextButton name="btn_pay" text="修改" y={18} />
          <Picture src={items[10003]} w={32} h={32} x={-24} y={-42} />
          <Figures name="lbl_diamond" size={23} align="left" x={-2} y={-42} />
        </node>
      </node>
    </DialogFrame>
  </node>
));
