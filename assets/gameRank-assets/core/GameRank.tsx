import { prefab, Widget } from '#engine';
import { GameRankCrl } from '#client/hall/gameRank/main/GameRankCrl.ts';
import { GameRankTween } from '#client/hall/gameRank/main/GameRankTween.ts';
import { Board } from '../parts/board.tsx';
import { MEDALS } from '../parts/rows.tsx';

export default prefab(() => (
  <node name="GameRank" w={1334} h={750}>
    <Widget left={0} right={0} top={0} bottom={0} />
    <GameRankCrl spf_topThreeBg={MEDALS} />
    <GameRankTween />
    <node name="nd_scrollTouch" w={2000} h={1200} />
    <node name="nd_role" />
    <Board tabs={['头衔', '游戏豆', '段位']} />
  </node>
));
