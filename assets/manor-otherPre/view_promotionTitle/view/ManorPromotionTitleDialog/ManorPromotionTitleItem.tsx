/*
 * Lays out one page of the title dialog: the title's picture on top, its two kinds of rewards at
 * the left, its privileges and the needs for promotion at the right. Two helpers build the reward
 * sheets and the privilege columns, and the root passes them the names of lists and handlers so
 * that each copy can be addressed on its own. Each list holds a single row template as its child.
 */
import { type Element, prefab, RichText } from '#engine';
import {
  Figures,
  Heading,
  INK,
  ListView,
  Note,
  Picture,
  Progress,
  RedDot,
  RewardCell,
  RoundButton,
  SectionTitle,
  Sheet,
  Tag,
  TextButton,
} from '#client/kit/index.ts';
import type { Children } from '#client/kit/place.ts';
import { ManorPrivilegeTipItem } from '#client/src/manor/view_promotionTitle/ManorPrivilegeTipItem.ts';
import { ManorPromotionPgItem } from '#client/src/manor/view_promotionTitle/ManorPromotionPgItem.ts';
import { ManorPromotionTitleItem } from '#client/src/manor/view_promotionTitle/ManorPromotionTitleItem.ts';

/**
 * Size of the four sheets. Set at x -250 and 250 they leave 16 between the columns, and at y 94
 * and -88 they leave 8 between the lines.
 */
const W = 484;
const H = 174;
const CELL = 82;
/**
 * Shared place of the claim button and the notes that stand in for it. The notes that give their
 * own y do so after the spread, since the later property wins: they end up at y 62 instead of 54.
 */
const NEAR = { x: 156, y: 54 } as const;

/**
 * The strings in list and render name the list node and its fill handler, so they have to match
 * what the page's script uses. The text in taken is shown once the reward has been claimed, and
 * children adds further states for one kind of reward.
 */
interface RewardsProps {
  name: string;
  title: string;
  list: string;
  render: string;
  y: number;
  taken: string;
  children?: Children;
}
/** A title's rewards, with a button to claim them or a line with their state. */
const Rewards = ({ name, title, list, render, y, taken, children }: RewardsProps): Element => (
  <Sheet name={name} w={W} h={H} x={-250} y={y}>
    <SectionTitle text={title} x={-222} y={62} />
    <TextButton name="btn_get" text="领 取" size="s" {...NEAR} active={false} />
    <Note name="lbl_hasGet" text={taken} size={20} bold {...NEAR} y={62} w={150} color={INK.good} active={false} />
    <Note name="lbl_tip" size={19} {...NEAR} y={62} w={190} active={false} />
    {children}
    <ListView name={list} w={W - 24} h={CELL} y={-26} gap={10} across render={render}>
      <RewardCell size={CELL} />
    </ListView>
  </Sheet>
);

/** A column of privileges. The first column has the longer texts. */
const Privileges = ({ name, render, x, w }: Record<'name' | 'render', string> & Record<'x' | 'w', number>): Element => (
  <ListView name={name} w={w} h={112} x={x} y={-24} gap={2} render={render}>
    <node w={w} h={36}>
      <ManorPrivilegeTipItem />
      <Tag name="sp_new" text="新" tone="coral" w={28} x={14 - w / 2} />
      <Tag name="sp_old" text="升" tone="leaf" w={28} x={14 - w / 2} />
      <node name="rt_text" x={32 - w / 2} anchorX={0} h={30}>
        <RichText lineHeight={24} />
      </node>
    </node>
  </ListView>
);

/**
 * Row for one need of the promotion: icon, name, progress with its figures inside the bar, and a
 * plus button. Three rows of 42 take 126 of the list's height of 130.
 */
const Need = (): Element => (
  <node w={W - 30} h={42}>
    <ManorPromotionPgItem />
    <Picture name="sp_icon" w={34} h={34} x={-206} />
    <Note name="lbl_name" size={18} bold align="left" x={-182} w={100} />
    <Progress name="pb_need" w={238} h={24} x={44}>
      <Figures name="lbl_need" size={18} />
    </Progress>
    <RoundButton name="btn_add" sign="plus" size={34} x={196} />
  </node>
);

/**
 * The daily rewards add a video button and a note through children. These share the corner with
 * the common button and notes, and all of them start hidden, so the script has to pick what to
 * show. The privilege columns sit edge to edge: the first ends at -103 + 119 = 16 and the second
 * starts at 128 - 111 = 17. Their height of 112 fits three rows, 3 * 36 + 2 * 2. The promotion
 * button and the highest-title line also replace each other.
 */
export default prefab(() => (
  <node name="ManorPromotionTitleItem" w={1000} h={520}>
    <ManorPromotionTitleItem />
    <Picture name="nd_titleLvBg" w={250} h={72} y={222} />
    <Picture name="nd_titleLvTxt" w={250} h={72} y={222} />
    <Rewards
      name="nd_promotionReward"
      title="晋 升 奖 励"
      list="sv_promotionReward"
      render="onPromotionRewardListRender"
      y={94}
      taken="已领取"
    />
    <Rewards
      name="nd_dayReward"
      title="每 日 免 费"
      list="sv_dayReward"
      render="onDayRewardListRender"
      y={-88}
      taken="明日可领取"
    >
      <TextButton name="btn_getVideo" text="看视频领" tone="jade" size="s" {...NEAR} active={false} />
      <Note name="lbl_lower" text="已晋升更高身份" size={19} {...NEAR} w={190} active={false} />
    </Rewards>
    <Sheet w={W} h={H} x={250} y={94}>
      <SectionTitle text="身份权益" x={-222} y={62} />
      <Privileges name="sv_privilege1" render="onPrivilege1ListRender" x={-103} w={238} />
      <Privileges name="sv_privilege2" render="onPrivilege2ListRender" x={128} w={222} />
    </Sheet>
    <Sheet w={W} h={H} x={250} y={-88}>
      <SectionTitle name="lbl_titleName" x={-222} y={62} w={300} />
      <ListView name="comp_progressAreaList" w={W - 30} h={130} y={-20} gap={0} render="onRenderPgList">
        <Need />
      </ListView>
    </Sheet>
    <TextButton name="btn_upPromotion" text="晋 升" y={-224}>
      <RedDot name="red_point" x={86} y={28} active={false} />
    </TextButton>
    <Heading name="icon_upMax" text="已达最高身份" size={26} color={INK.gold} y={-226} active={false} />
  </node>
));
