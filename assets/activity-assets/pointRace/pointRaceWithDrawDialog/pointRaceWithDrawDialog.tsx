/*
 * Lays out a prize dialog with a sideways reward list, a phone number row and a claim button. The
 * list cells go through a render handler given as the string onRewardRender, and the parts whose
 * content changes carry names instead of fixed values.
 */
import { prefab } from '#engine';
import { PointRaceWithDrawDialog } from '#client/activity/pointRace/PointRaceWithDrawDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Field, ListView, Note, Picture, TextButton } from '#client/kit/index.ts';

/**
 * Four cells of 152 with no gap take 608 of the list's 640. The nd_phone row starts inactive, so
 * it must be activated before a number can be typed; the field then stops at 11 characters.
 */
export default prefab(() => (
  <node name="pointRaceWithDrawDialog">
    <PointRaceWithDrawDialog />
    <DialogFrame title="奖品详情" w={700} h={420}>
      <ListView name="nd_rewards" w={640} h={170} y={46} gap={0} across render="onRewardRender">
        <node w={152} h={170}>
          <Picture src={R.common.ui.cell_legend} w={124} h={124} y={16} />
          <Picture name="reward_icon" w={76} h={76} y={20} />
          <Note name="lbl_name" y={-66} size={18} w={150} h={24} />
        </node>
      </ListView>
      <node name="nd_phone" y={-58} active={false}>
        <Note text="手机号码:" size={21} bold align="right" x={-142} />
        <Field name="edit_phone" w={300} x={30} hint="此处输入您的号码" maxLength={11} />
      </node>
      <TextButton name="btn_get" text="领 奖" y={-132} />
    </DialogFrame>
  </node>
));
