/*
 * Lays out a gift dialog for returning players: a row of daily gifts, the time left and one action
 * below. Each cell has its own GiftItem component and holds all of its looks at once, as overlays
 * that start inactive.
 */
import { Layout, prefab } from '#engine';
import { giftItem as GiftItem } from '#client/activity/returnGift/giftItem.ts';
import { returnGiftDialog as ReturnGiftDialog } from '#client/activity/returnGift/returnGiftDialog.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  DialogFrame,
  Heading,
  INK,
  ListView,
  Picture,
  Reading,
  RoundButton,
  Tag,
  TextButton,
} from '#client/kit/index.ts';

const { ui } = R.common;
/**
 * Sized for one week in a row: seven cells of 138 and six gaps of 9 make 1020, within the list's
 * 1030.
 */
const CELL = { w: 138, h: 262 };

/**
 * The order inside a cell matters: nd_mask comes after the picture and texts so that it dims them,
 * and nd_get comes after the mask so that its tag stays bright. The buttons btn_get and btn_play
 * share one position, so only one of them should be active. A separate btn_quit replaces the
 * frame's own close control.
 */
export default prefab(() => (
  <node name="returnGiftDialog">
    <ReturnGiftDialog />
    <DialogFrame title="回归大礼" help="btn_help" w={1100} h={540} close={false}>
      <RoundButton name="btn_quit" sign="close" tone="coral" size={60} x={540} y={258} />
      <Heading text="累计登录七天可领取全部奖励" y={196} size={29} color={INK.gold} />
      <node y={154} h={30}>
        <Layout spacingX={6} resize="container" />
        <Reading text="活动剩余时间:" size={21} color={INK.soft} />
        <Reading name="lbl_time" size={21} bold color={INK.gain} />
      </node>
      <ListView name="list_gift" render="onRenderGiftList" across w={1030} h={CELL.h} y={-8} gap={9}>
        <node {...CELL}>
          <GiftItem />
          <Picture src={ui.sheet_jade} {...CELL} />
          <Picture name="nd_bg2" src={ui.sheet_amber} {...CELL} active={false} />
          <Heading name="lbl_day" y={96} size={25} />
          <node y={18}>
            <Picture name="nd_select" src={ui.rays} w={136} h={136} active={false} />
            <Picture name="sp_pic" />
          </node>
          <Reading name="lbl_dec" y={-84} w={126} h={62} size={20} bold />
          <Picture name="nd_mask" src={ui.sheet} {...CELL} opacity={120} active={false} />
          <node name="nd_get" y={18} active={false}>
            <Tag text="已领取" tone="leaf" w={96} />
          </node>
        </node>
      </ListView>
      <TextButton name="btn_get" text="领取奖励" w={230} y={-204} />
      <TextButton name="btn_play" text="去打牌" w={230} y={-204} />
    </DialogFrame>
  </node>
));
