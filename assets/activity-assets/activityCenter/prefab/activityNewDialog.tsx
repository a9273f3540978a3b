/*
 * Builds the activity centre window: two top tabs for activities and notices, a scrolling column
 * of side tabs on the left and a page area on the right. NAMES drives both the side tabs and the
 * page slots, so the tab and the page node at the same index belong together. The page slots are
 * empty nodes of the common page size.
 */
import { type Element, Layout, Mask, prefab, ScrollView } from '#engine';
import { ActivityDialog } from '#client/activity/activityCenter/ActivityDialog.ts';
import { DialogFrame, LitTab, RedDot, Title, Well } from '#client/kit/index.ts';
import { ACTIVITY } from '../../parts/activity.tsx';

const W = 1150;
/**
 * Positions are measured from the centre of the frame, so TAB_Y is 632 / 2 - 58 = 258, which is 58
 * below the upper edge.
 */
const H = 632;
const TABS = { w: 214, h: 510 };
/** The tabs stand on the upper edge of the well. */
const TAB_Y = H / 2 - 58;

/** Node names by slot. The first two slots have no page. */
const NAMES = [
  '',
  '',
  '关注有礼',
  '累计充值',
  '每日充值',
  '每日消费',
  '积分兑换',
  '违规处罚',
  '充值限额公告',
  '输赢上限',
  '玩天地癞子送好礼',
  '元旦福利',
  '天地癞子活动',
  '每日福利',
  '禁赌公告',
];

/** Breaks long names into two lines. */
const inLines = (name: string): string => (name.length > 6 ? `${name.slice(0, 5)}\n${name.slice(5)}` : name);

/**
 * Text longer than four characters drops from size 26 to 23, and beyond six it also wraps. 充值限额公告
 * has six and stays on one line at 23, while 玩天地癞子送好礼 has eight and splits after the fifth. Tabs
 * and red dots start hidden.
 */
const Tab = ({ text }: { text: string }): Element => (
  <LitTab side text={inLines(text)} h={70} size={text.length > 4 ? 23 : 26} active={false}>
    <RedDot name="red_point" x={86} y={22} active={false} />
  </LitTab>
);

/** The titles of the pages. Only one is active. */
const TITLES = (
  <>
    <Title name="title_center" text="精彩活动" y={9} w={260} />
    <Title name="title_notice" text="游戏公告" y={9} w={260} active={false} />
  </>
);

/**
 * The content node hangs from the top edge of the view (y 255, anchorY 1), so it grows downward as
 * the layout resizes it. Inserting a name in the middle of NAMES shifts the index of each later
 * tab and page.
 */
export default prefab(() => (
  <node name="ActivityDialog">
    <ActivityDialog />
    <DialogFrame title={TITLES} w={W} h={H}>
      <LitTab name="btn_activity" text="精彩活动" mark="pitchOn" w={112} size={21} x={-474} y={TAB_Y} />
      <LitTab name="btn_notice" text="游戏公告" mark="pitchOn" w={112} size={21} x={-356} y={TAB_Y} />
      <Well w={TABS.w + 12} h={TABS.h + 12} x={-442} y={-26} />
      <node name="sv_tag" x={-442} y={-26} {...TABS}>
        <ScrollView vertical horizontal={false} />
        <node name="view" {...TABS}>
          <Mask />
          <node name="content" y={TABS.h / 2} w={TABS.w} anchorY={1}>
            <Layout type="vertical" spacingY={5} padding={{ top: 4 }} resize="container" />
            {NAMES.map((text) => (
              <Tab text={text} />
            ))}
          </node>
        </node>
      </node>
      <Well w={ACTIVITY.w + 12} h={ACTIVITY.h + 22} x={120} y={-26} />
      <node name="activity_page" x={120} y={-26}>
        {NAMES.map(() => (
          <node {...ACTIVITY} />
        ))}
      </node>
    </DialogFrame>
  </node>
));
