/*
 * Lays out a table of the rewards for reaching each title, with a fixed header and a scrolling
 * list below it. One row is written out as the list's item: the title badge, a tag for the current
 * highest title and a reward area holding one reward cell.
 */
import { Layout, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { TitleRewardPage } from '#client/hall/titleRules/TitleRewardPage.ts';
import { Heading, INK, ListView, Note, PAGE, Picture, Reading, Tag } from '#client/kit/index.ts';
import { Stripe, TableHead } from '../../parts/table.tsx';

const { prop, titleStage: titles } = R.common.public.texture;
const W = 930;
const ROW = 84;
/**
 * The header and the badge share this x, so the column stays aligned. The tag is placed from it
 * too: -330 + 124 = -206.
 */
const TITLE = -330;

/**
 * spf_rewardArr is read by position, so its order matters. The reward area starts at x -130 and
 * grows to the right; three cells of 190 with gaps of 10 take 590 of the 595 left in the row.
 */
export default prefab(() => (
  <node name="titleReward" {...PAGE}>
    <TitleRewardPage
      spf_rewardArr={[prop.icon_beans05, prop.icon_lookpoker, prop.icon_record, prop.icon_superDouble] as never}
    />
    <Heading text="头衔奖励" x={-W / 2} y={184} size={27} align="left" color={INK.gold} />
    <Note text="首次达到某头衔时即可获得对应奖励" x={-W / 2 + 126} y={183} size={20} align="left" />
    <TableHead
      w={W}
      y={140}
      columns={[
        ['等级', TITLE],
        ['奖励', 90],
      ]}
    />
    <ListView name="com_list" render="onListRender" w={W} h={316} y={-42} gap={0}>
      <node w={W} h={ROW}>
        <Stripe w={W - 12} h={ROW} />
        <Picture name="level" src={titles.titleStage.titleStage_00} x={TITLE} scale={1.1}>
          <Picture name="name" src={titles.titleHead.titleHead_00} y={1} />
        </Picture>
        <Tag name="seasonhigh" text="当前最高" tone="coral" w={92} x={TITLE + 124} />
        <node name="rewardArea" x={-130} h={ROW} anchorX={0}>
          <Layout spacingX={10} resize="container" />
          <node w={190} h={ROW}>
            <Picture name="icon" x={-66} w={62} h={62} />
            <Reading name="rewardtxt" x={-22} w={117} h={30} size={20} bold align="left" />
          </node>
        </node>
      </node>
    </ListView>
  </node>
));
