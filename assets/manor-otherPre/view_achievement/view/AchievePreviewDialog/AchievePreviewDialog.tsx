/*
 * Lays out the dialog that previews achievement rewards as a vertical list, where each row shows a
 * star total and its own sideways list of reward cells. The outer list fills rows through
 * onStarRewardRender and the inner one fills cells through onRewardRender, so both handler names
 * have to stay in step with the script.
 */
import { prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Figures, INK, ListView, Picture, Reading, RewardCell, Well } from '#client/kit/index.ts';
import {
  AchievePreviewDialog,
  AchievementPreviewItem,
} from '#client/src/manor/view_achievement/AchievePreviewDialog.ts';

const { grade, ui } = R.common;

/**
 * The gap can be 0 because a row is 118 high and its background 114, which leaves 4 between
 * neighbours. At a height of 414 the list shows three and a half rows.
 */
export default prefab(() => (
  <node name="AchievePreviewDialog">
    <AchievePreviewDialog />
    <DialogFrame title="成就奖励" size="m">
      <Well w={760} h={430} y={-16} />
      <ListView name="sv_reward" w={744} h={414} y={-16} render="onStarRewardRender" gap={0}>
        <node w={744} h={118}>
          <AchievementPreviewItem />
          <Picture name="sp_bg" src={ui.row} w={744} h={114} />
          <Picture src={grade.star_bright} w={48} h={48} x={-316} y={14} />
          <Figures name="lbl_star" size={30} x={-264} y={14} w={70} color={INK.gold} />
          <Reading text="累计星数" size={18} x={-290} y={-30} color={INK.soft} />
          <ListView name="sv_rewards" w={540} h={104} x={90} across gap={10} render="onRewardRender">
            <RewardCell size={98} />
          </ListView>
        </node>
      </ListView>
    </DialogFrame>
  </node>
));
