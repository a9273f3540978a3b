/*
 * Builds the daily sign-in dialog: monthly progress with six gift boxes on top, a sideways list of
 * days in the middle, and the action buttons below. The root node carries `SignInDialog`, while
 * each day cell carries its own `SignRewardItem`, so list-wide and per-day state have separate
 * owners. The reward tip and the calendar are overlays that start inactive and come last in the
 * frame, which puts them above the rest. Nodes that stand for different states of one thing share
 * a position, so whoever shows one has to hide the others.
 */
import { BlockInput, type Element, Layout, prefab, RichText } from '#engine';
import { SignInDialog } from '#client/activity/signinDialog/SignInDialog.ts';
import { SignRewardItem, WEEK_DAYS } from '#client/activity/signinDialog/SignRewardItem.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  ButtonText,
  CloseButton,
  DialogFrame,
  EDGE,
  Figures,
  FONT,
  GotMark,
  Heading,
  INK,
  InnerVeil,
  ListView,
  Note,
  Picture,
  Progress,
  Reading,
  RewardCell,
  Ribbon,
  Sheet,
  Tag,
  TextButton,
} from '#client/kit/index.ts';

const { ui, public: shared } = R.common;

/**
 * Width of the progress bar. The number marks and the gift boxes both derive their left end from
 * it, so a change here moves them together.
 */
const BAR = 730;
const BOXES = [0, 1, 2, 3, 4, 5] as const;
/**
 * Index of the box that shows the beans picture instead of the common item. It has to follow the
 * last entry of `BOXES` if that list changes length.
 */
const LAST = 5;

/**
 * The rays come first so that they lie behind the prize, and the received mark comes last so that
 * it covers it. Both start inactive. The names run from `box0` to `box5`.
 */
const Box = ({ index }: { index: number }): Element => (
  <node name={`box${index}`} w={88} h={96}>
    <Picture name="light" src={ui.rays} w={150} h={150} active={false} />
    {index === LAST ? (
      <Picture src={shared.texture.prop.icon_beans08} w={84} h={84} y={4} />
    ) : (
      <Picture src={shared.items[70]} w={62} h={62} />
    )}
    <GotMark name="received" y={-4} active={false} />
  </node>
);

/**
 * Marks and boxes both start from the left end of the bar. The marks are children of the bar, so
 * their origin is -730 / 2 = -365; the boxes are outside it and add the bar's own x, 89 - 365 =
 * -276. No mark or box gets an x of its own here, so they need spreading along the bar at run
 * time.
 */
const Month = (): Element => (
  <>
    <node y={206} x={-498} w={230} h={50} anchorX={0} name="label_monthSign" color={INK.main}>
      <RichText fontSize={28} font={FONT.heading} />
    </node>
    <TextButton name="btn_calendar" text="日历" size="s" tone="jade" w={112} x={-442} y={153} />
    <Progress name="pro_reward" w={BAR} x={89} y={148}>
      <node name="scale" x={-BAR / 2}>
        {BOXES.map(() => (
          <Picture src={ui.round_amber} w={38} h={40}>
            <Figures size={19} y={2} color={INK.white} />
          </Picture>
        ))}
      </node>
    </Progress>
    <node name="boxes" x={89 - BAR / 2} y={194}>
      {BOXES.map((index) => (
        <Box index={index} />
      ))}
    </node>
  </>
);

/**
 * One day with its reward cells. `SignRewardItem` copies `item` for up to four rewards, and uses the scrolling list for
 * more.
 */
const Day = (): Element => (
  <node w={152} h={252}>
    <SignRewardItem bgSpList={[ui.sheet_amber, ui.sheet, ui.sheet_sky]} />
    <Picture name="bg" src={ui.sheet} w={152} h={252} />
    <Heading name="lbl_week" size={23} align="left" x={-58} y={100} color={INK.soft} />
    <Figures name="lbl_day" size={30} align="right" x={58} y={100} />
    <node name="itemLayout" y={8} />
    <ListView name="itemList" render="onRewardListRender" w={140} h={140} gap={4} columns={2} y={8}>
      <RewardCell size={66}>
        <GotMark x={24} y={24} scale={0.8} active={false} />
      </RewardCell>
    </ListView>
    <RewardCell name="item" size={66}>
      <GotMark x={24} y={24} scale={0.8} active={false} />
    </RewardCell>
    <Heading name="lbl_got" text="已领取" size={22} y={-92} color={INK.good} />
    <Tag name="tag_today" text="今日" tone="coral" w={92} y={-92} />
    <Heading name="tag_tomoroow" text="明日" size={22} y={-92} color={INK.soft} />
    <TextButton name="btn_fillSign" text="补签" size="s" tone="coral" w={112} scale={0.9} y={-92} />
  </node>
);

const TipReward = (): Element => (
  <node w={112} h={120}>
    <RewardCell name="icon" size={78} y={18} />
    <Note name="lbl_desc" size={18} y={-40} w={108} h={40} />
  </node>
);

/**
 * The mask and the bubble are siblings that both start inactive, so they have to be switched
 * together. The mask comes first and therefore lies under the bubble.
 */
const Tip = (): Element => (
  <>
    <node name="tip_mask" w={1334} h={750} active={false} />
    <node name="nd_tip" y={150} active={false}>
      <node y={-118}>
        <Picture src={ui.bubble_up} w={480} h={208} />
        <Heading text="奖励详情" size={24} y={62} />
        <node name="nd_tipReward" y={-20} h={120}>
          <Layout resize="container" />
          {[0, 1, 2, 3, 4].map(() => (
            <TipReward />
          ))}
        </node>
      </node>
    </node>
  </>
);

/**
 * Size of one calendar cell. The weekday header, the date grid and the date cell all use it, which
 * keeps the columns aligned: seven cells make 7 * 76 = 532 across.
 */
const DATE = { w: 76, h: 58 } as const;

/**
 * The grid leaves room for six rows, 6 * 58 = 348 high, because a month can touch six weeks: 31
 * days after 6 blank cells need 37 places, and five rows hold 35. `dateItem` stands outside
 * `lay_date`, so the grid itself starts with no cells. `BlockInput` keeps touches from reaching
 * the dialog underneath.
 */
const Calendar = (): Element => (
  <node name="kalendar" w={1080} h={596} active={false}>
    <BlockInput />
    <InnerVeil opacity={110} />
    <Sheet w={620} h={476} y={-12} />
    <Ribbon tone="sky" w={340} y={224} />
    <ButtonText name="title" size={34} y={233} edge={EDGE.sky} />
    <CloseButton name="btn_calender_close" x={300} y={216} />
    <node y={160} w={7 * DATE.w} h={30}>
      <Layout />
      {WEEK_DAYS.slice(1).map((text) => (
        <node w={DATE.w} h={30}>
          <Reading text={text} size={20} bold color={INK.gold} />
        </node>
      ))}
    </node>
    <node name="lay_date" y={-42} w={7 * DATE.w} h={6 * DATE.h}>
      <Layout type="grid" />
    </node>
    <node name="dateItem" w={DATE.w} h={DATE.h}>
      <Picture name="nd_curDate" src={ui.round_coral} w={48} h={50} />
      <Figures name="lbl_date" size={26} />
      <GotMark name="sign" scale={0.66} x={22} y={16} />
    </node>
  </node>
);

/**
 * The sign, claim-again and come-back-tomorrow buttons lie on the same spot, x 368, y -204, and
 * only the sign button starts active. The list is 1000 wide, which fits six days: 6 * 152 + 5 * 17
 * = 997. Further days are reached by scrolling across.
 */
export default prefab(() => (
  <node name="signInDialog">
    <SignInDialog />
    <DialogFrame title="每日签到">
      <Month />
      <ListView name="rewardList" render="onSignRewardListRender" across w={1000} h={252} gap={17} y={-22}>
        <Day />
      </ListView>
      <TextButton name="btn_fill" text="选择补签" tone="jade" w={200} x={-398} y={-206}>
        <Note name="lbl_fillCnt" size={19} align="left" x={118} y={4} />
      </TextButton>
      <node x={118} y={-202} h={32}>
        <Layout resize="container" spacingX={4} />
        <Note text="满签礼包价值" size={19} />
        <Figures name="lbl_value" size={26} color={INK.gain} />
        <Note text="元" size={19} />
      </node>
      <TextButton name="btn_sign" text="签到" size="l" w={260} x={368} y={-204} />
      <TextButton
        name="btn_vedio"
        text="再领一次"
        icon={ui.sign_play}
        size="l"
        w={260}
        x={368}
        y={-204}
        active={false}
      />
      <TextButton name="btn_no" text="明日再来" size="l" w={260} x={368} y={-204} active={false} />
      <Tip />
      <Calendar />
    </DialogFrame>
  </node>
));
