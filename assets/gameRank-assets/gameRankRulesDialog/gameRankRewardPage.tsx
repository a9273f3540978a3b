import { Layout, prefab, RichText } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { GameRankRewardPage } from '#client/hall/gameRank/main/GameRankRewardPage.ts';
import { FONT, Heading, INK, ListView, Note, PAGE, Picture } from '#client/kit/index.ts';
import { Stripe, TableHead } from '../../activity-assets/parts/table.tsx';

const { titleStage: titles } = R.common.public.texture;
const W = 930;
const ROW = 84;
const TITLE = -370;

export default prefab(() => (
  <node name="gameRankRewardPage" {...PAGE}>
    <GameRankRewardPage />
    <Heading name="ltxt_season" x={-W / 2} y={184} size={27} align="left" color={INK.gold} />
    <Note name="ltxt_endTime" x={W / 2} y={183} size={20} align="right" />
    <TableHead
      w={W}
      y={140}
      columns={[
        ['头衔', TITLE],
        ['奖励', 70],
      ]}
    />
    <ListView name="com_list" render="onListRender" w={W} h={278} y={-24} gap={0}>
      <node w={W} h={ROW}>
        <Stripe w={W - 12} h={ROW} />
        <Picture name="level" src={titles.titleStage.titleStage_00} x={TITLE} scale={0.95}>
          <Picture name="name" src={titles.titleHead.titleHead_00} y={1} />
        </Picture>
        <node name="rewardArea" x={-292} h={ROW} anchorX={0}>
          <Layout spacingX={2} resize="container" />
          <node w={122} h={ROW}>
            <Picture name="icon" y={11} w={50} h={50} />
            <Note name="rewardtxt" y={-27} w={122} h={24} size={18} color={INK.main} />
          </node>
        </node>
      </node>
    </ListView>
    <node y={-188} w={W} h={30} color={INK.soft}>
      <RichText
        string="奖励根据本赛季<color=#e4573f>最高头衔</c>领取"
        font={FONT.reading}
        fontSize={21}
        horizontalAlign="center"
      />
    </node>
  </node>
));
