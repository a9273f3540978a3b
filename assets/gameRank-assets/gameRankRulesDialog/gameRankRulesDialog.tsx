import { prefab } from '#engine';
import { GameRankRulesDialog } from '#client/hall/gameRank/main/GameRankRulesDialog.ts';
import { PagesDialog } from '#client/kit/index.ts';

export default prefab(() => (
  <node name="GameRankRulesDialog">
    <GameRankRulesDialog />
    <PagesDialog title="赛季奖励规则" tabs={['奖励说明', '规则说明', '继承查询']} />
  </node>
));
