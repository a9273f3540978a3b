import { prefab, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { GameRankTween } from '#client/hall/gameRank/main/GameRankTween.ts';
import { NewRankView } from '#client/hall/gameRank/main/NewRankView.ts';
import { Board, BoardList, BoardMask, ROWS_X } from '../parts/board.tsx';
import { FarmOwnRow, MEDALS } from '../parts/rows.tsx';

const TABS = ['头衔', '游戏豆', '段位', '庄园等级', '订单', '信誉', '美观', '点赞'];

export default prefab(() => (
  <node name="NewGameRank" w={1334} h={750}>
    <Widget left={0} right={0} top={0} bottom={0} />
    <NewRankView spf_topThreeBg={MEDALS} />
    <GameRankTween />
    <BoardMask />
    <Board tabs={TABS}>
      <BoardList
        name="manorRank_List"
        render="onManorRankListRender"
        row={R['gameRank-assets'].core.NewRankItem as never}
      />
      <node y={-320}>
        <Widget bottom={67} />
        <node x={ROWS_X}>
          <FarmOwnRow />
        </node>
      </node>
    </Board>
  </node>
));
