/*
 * Lays out the rules dialog as a scroll view whose content starts empty, and hands the dialog two
 * prefabs, one for text lines and one for tables.
 */
import { Layout, Mask, prefab, ScrollView } from '#engine';
import { DailyGiveAwayRewardRulesDialog } from '#client/activity/dailyGiveAway/DailyGiveAwayRewardRulesDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import { DialogFrame, Well } from '#client/kit/index.ts';

const { ruleLine, ruleTable } = R['activity-assets'].dailyGiveAway.prefab;

/**
 * Content hangs from its top edge at 195, half the view's 390, so it grows downwards. Lines and
 * tables are both 680 wide and fit the view's 700.
 */
export default prefab(() => (
  <node name="dailyGiveAwayRewardRulesDialog">
    <DailyGiveAwayRewardRulesDialog pre_writetxt={ruleLine} pre_probabilityArea={ruleTable} />
    <DialogFrame title="活动规则" size="m">
      <Well w={740} h={410} y={-20} />
      <node name="comp_sv" w={700} h={390} y={-20}>
        <ScrollView horizontal={false} vertical />
        <node name="view" w={700} h={390}>
          <Mask />
          <node name="content" w={700} y={195} anchorY={1}>
            <Layout type="vertical" resize="container" spacingY={10} padding={{ top: 6, bottom: 12 }} />
          </node>
        </node>
      </node>
    </DialogFrame>
  </node>
));
