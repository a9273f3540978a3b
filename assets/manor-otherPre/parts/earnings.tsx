/*
 * Lays out the income page: at the top the level, the rate, the time bar and the sum to collect,
 * and below them a list of bonuses. SECOND is the shared left edge of the second column, and
 * centred parts add half their width to it: the time bar, 390 wide, stands at -255 + 195 = -60 and
 * so begins at -255. The heap's pictures start inactive, in an order from back to front, and are
 * shrunk to 0.68. The help bubble comes last, so it opens over everything else.
 */
import type { Element } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  Bubble,
  Heading,
  INK,
  ListView,
  Note,
  Picture,
  Progress,
  Reading,
  RedDot,
  RoundButton,
  Sheet,
  TextButton,
  Well,
} from '#client/kit/index.ts';
import type { Place } from '#client/kit/place.ts';
import { ManorRoleEarningsPage } from '#client/src/manor/view_role/ManorRoleEarningsPage.ts';

/**
 * Picture 50 is used both beside the rate and for the heap, so a change of the picture has to be
 * made in both places.
 */
const { items } = R.common.public;
/**
 * The bonus list takes its row from this prefab instead of inline nodes. Its mode is "measured",
 * and its handler is given by name as a string, so renaming the handler means changing `render`
 * too.
 */
const { AddDescItem } = R['manor-otherPre'].view_role.view.role_dialog.newUi;
/**
 * The line break separates the two rules. The text has a box of 520 by 130 inside a bubble of 560
 * by 150, so a longer text needs both enlarged; its x of -260 is half of the 520, which centres
 * the left-aligned box.
 */
const RULES =
  '1、每分钟产出固定数量游戏豆，庄园等级越高，产出游戏豆越多。\n2、斗地主头衔、排位赛段位可对每分钟产出游戏豆数量进行加成。';

/** The heap of beans that grows with time, from the back to the front. */
const PILES = [
  [0, 20],
  [-26, -4],
  [26, -4],
  [0, -14],
] as const;

/** X of rate, time and sum. */
const SECOND = -255;

/** The page with the farm's income. */
export const Earnings = ({ name, ...place }: Place): Element => (
  <node name={name ?? 'ManorRoleEarningsPage'} {...place} w={810} h={522}>
    <ManorRoleEarningsPage />
    <node name="nd_top" y={136}>
      <Sheet w={780} h={208} />
      <Heading name="lbl_level" size={30} align="left" x={-360} y={70} w={110} />
      <Picture src={items[50]} w={38} h={38} x={SECOND + 19} y={70} />
      <Heading name="lbl_earnings" size={27} align="left" x={SECOND + 46} y={70} w={190} />
      <Heading name="lbl_addition" size={27} align="left" x={0} y={70} w={150} color={INK.good} />
      <RoundButton name="btn_tips" sign="help" size={44} x={352} y={70} />
      <Note text="产出时间" size={20} align="left" x={-360} y={22} w={100} />
      <Progress name="pb_schedule" w={390} h={30} x={SECOND + 195} y={22}>
        <Reading name="lbl_time" size={18} bold />
      </Progress>
      <TextButton name="btn_accelerate" text="加速" tone="sky" size="s" x={262} y={26}>
        <RedDot name="redPoint" x={58} y={22} />
      </TextButton>
      <node name="nd_reward" y={-50}>
        <Picture src={R.common.ui.medallion} w={84} h={84} x={-318} y={-2} />
        <node name="nd_content" x={-318} y={-2} scale={0.68}>
          {PILES.map(([x, y]) => (
            <Picture src={items[50]} w={44} h={44} x={x} y={y} active={false} />
          ))}
        </node>
        <Note text="可领取" size={18} align="left" x={SECOND} y={27} w={100} />
        <Heading name="lbl_reward" size={40} align="left" x={SECOND} y={-9} w={240} />
        <Heading name="lbl_reward_add" size={28} align="left" x={0} y={-9} w={130} color={INK.good} opacity={0} />
        <TextButton name="btn_get" text="领 取" x={262} y={-4} />
      </node>
    </node>
    <Note text="收益加成" size={21} bold align="left" x={-366} y={4} w={120} />
    <Well w={780} h={228} y={-141} />
    <node name="nd_monthCardBanner" y={4} active={false}>
      <Picture name="icon" w={34} h={34} x={-146} />
      <Note name="lbl_tips" size={20} color={INK.gold} align="left" x={-124} w={384} h={28} />
      <TextButton name="btn_open" text="开 通" tone="coral" size="s" x={318} scale={0.78} />
    </node>
    <ListView
      name="sv_additionDesc"
      w={756}
      h={206}
      y={-141}
      mode="measured"
      render="onBonusRender"
      row={AddDescItem}
    />
    <Bubble name="nd_tips" x={352} y={174} w={560} h={150} down={false} flip active={false}>
      <Reading text={RULES} size={20} w={520} h={130} align="left" x={-260} />
    </Bubble>
  </node>
);
