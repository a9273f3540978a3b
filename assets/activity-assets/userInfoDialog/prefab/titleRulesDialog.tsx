/*
 * Builds the title rules dialog from the shared paged dialog, with tabs for rules, rewards and an
 * inheritance lookup.
 */
import { prefab } from '#engine';
import { TitleRulesDialog } from '#client/hall/titleRules/TitleRulesDialog.ts';
import { PagesDialog } from '#client/kit/index.ts';

export default prefab(() => (
  <node name="TitleRulesDialog">
    <TitleRulesDialog />
    <PagesDialog title="头衔奖励规则" tabs={['规则说明', '奖励说明', '继承查询']} />
  </node>
));
