/*
 * Builds the achievement page: a header with the player's picture, star count and star rewards,
 * and below it a scrolling list of achievements. Three lists are filled through named render
 * handlers: the star rewards in the header, the achievements, and the rewards inside an
 * achievement row. AchievementManorPage sits on the root and AchievementItem on the row, and both
 * find their parts by node name. Some names, such as btn_get and sv_reward, occur in the header
 * and again in the row, so a lookup has to start from the right parent.
 */
import { Layout, prefab } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  DressHolder,
  Figures,
  Heading,
  INK,
  ListView,
  Note,
  Picture,
  Progress,
  Reading,
  RewardCell,
  Row,
  Sheet,
  Tag,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import { AchievementItem } from '#client/src/manor/view_achievement/AchievementItem.ts';
import { AchievementManorPage } from '#client/src/manor/view_achievement/AchievementManorPage.ts';

const { grade, ui } = R.common;
/**
 * Number of star pictures in a row. With the spacing of -1 they overlap slightly: 5 * 18 - 4 = 86
 * wide.
 */
const STARS = 5;

/**
 * Controls for different states share one spot. In the header nd_btn and sp_get both sit at (302,
 * 26) and start hidden; in a row btn_get, btn_goto, lbl_received and lbl_incomplete all sit at x
 * 312 and none starts hidden, so the script has to leave just one showing. Three rows fit the
 * list: 3 * 102 + 2 * 8 = 322 of 326.
 */
export default prefab(() => (
  <node name="AchievementManorPage" w={810} h={522}>
    <AchievementManorPage />
    <Sheet w={800} h={156} y={178}>
      <node x={-332}>
        <Picture name="spf_head" w={78} h={78} />
        <Picture name="nd_headBg" src={ui.avatar_frame} w={92} h={92}>
          <DressHolder name="nd_border" size={132} />
        </Picture>
      </node>
      <Picture src={grade.star_bright} w={46} h={46} x={-250} y={16} />
      <Figures name="lbl_starNum" size={34} x={-250} y={-26} w={90} />
      <node name="nd_reward" x={-196} y={48} anchorX={0} h={34} active={false}>
        <Layout resize="container" spacingX={4} />
        <Reading text="累计" size={21} />
        <Figures name="lbl_star" size={25} color={INK.gold} />
        <Reading text="星可领取" size={21} />
        <Reading name="lbl_pro" size={21} color={INK.soft} />
        <Reading name="lbl_complete" text="(已完成)" size={21} color={INK.good} />
      </node>
      <ListView name="sv_reward" w={404} h={80} x={6} y={-16} across gap={6} render="onStarRewardRender">
        <RewardCell size={76} />
      </ListView>
      <node name="nd_btn" x={302} y={26} active={false}>
        <TextButton name="btn_get" text="领 取" size="s" w={150} />
      </node>
      <Tag name="sp_get" text="已全部领取" tone="leaf" w={120} x={302} y={26} active={false} />
      <TextButton name="btn_preview" text="奖励预览" tone="sky" size="s" w={150} x={302} y={-36} />
    </Sheet>
    <Well w={800} h={348} y={-84} />
    <ListView name="sv_achievement" w={784} h={326} y={-84} render="onAchievementRewardRender" gap={8}>
      <Row w={784} h={102}>
        <AchievementItem />
        <Picture src={ui.cell_common} w={78} h={78} x={-340} y={6} />
        <Picture name="sp_taskIcon" w={62} h={62} x={-340} y={8} />
        <node name="sp_star" x={-340} y={-36} h={18}>
          <Layout resize="container" spacingX={-1} />
          {Array.from({ length: STARS }, () => (
            <Picture src={grade.star_bright} w={18} h={18} />
          ))}
        </node>
        <Heading name="lbl_name" size={25} align="left" x={-288} y={28} w={250} />
        <Note name="lbl_desc" size={18} align="left" x={-288} y={-2} w={264} h={24} />
        <Progress name="pro_task" w={236} h={22} x={-170} y={-30}>
          <Figures name="lbl_pro" size={18} color={INK.white} edge={INK.main} w={220} />
        </Progress>
        <ListView name="sv_reward" w={240} h={80} x={102} across gap={6} render="onRewardRender">
          <RewardCell size={74} />
        </ListView>
        <TextButton name="btn_get" text="领取" size="s" x={312} />
        <TextButton name="btn_goto" text="前往" tone="sky" size="s" x={312} />
        <Tag name="lbl_received" text="已领取" x={312} />
        <Note name="lbl_incomplete" text="未完成" size={22} x={312} />
      </Row>
    </ListView>
  </node>
));
