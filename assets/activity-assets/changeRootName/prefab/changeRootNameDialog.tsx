/*
 * Lays out the rename dialog: a name field with a check button beside it, and cancel and confirm
 * below.
 */
import { prefab } from '#engine';
import { ChangeRootNameDialog } from '#client/activity/changeRootName/ChangeRootNameDialog.ts';
import { DialogFrame, Field, Note, TextButton } from '#client/kit/index.ts';

/**
 * The field stops input at 6 characters, and the note below tells the player the same number, so
 * the two have to be changed together.
 */
export default prefab(() => (
  <node name="changeRootNameDialog">
    <ChangeRootNameDialog />
    <DialogFrame title="修改名称" w={620} h={400}>
      <Field name="edit_name" hint="点击开始输入" w={340} h={64} x={-74} y={62} maxLength={6} />
      <TextButton name="btn_check" text="检测" tone="jade" size="s" x={176} y={62} />
      <Note text="角色名称长度不可超过6个字" size={20} y={0} />
      <TextButton name="btn_cancel" text="取 消" tone="wood" x={-124} y={-112} />
      <TextButton name="btn_sure" text="确 定" x={124} y={-112} />
    </DialogFrame>
  </node>
));
