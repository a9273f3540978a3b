/*
 * Lays out the membership centre as three cards in a sideways scroll area: free, gold and diamond.
 * The cards share one template and differ in node name and picture, and each has its own
 * PrivilegeItem component for its rewards, price and buttons. A card has a folded and an unfolded
 * state, built as nodes that are switched on and off. The root component sits above the cards and
 * holds the dialog as a whole.
 */
import { type Element, Layout, Mask, prefab, ScrollView } from '#engine';
import { PrivilegeCenterDialog } from '#client/activity/privilegeCenterDialog/PrivilegeCenterDialog.ts';
import { privilegeItem as PrivilegeItem } from '#client/activity/privilegeCenterDialog/privilegeItem.ts';
import { R } from '#client/core/common/reference/R.ts';
import {
  ButtonText,
  DialogFrame,
  EDGE,
  Figures,
  INK,
  ListPrice,
  ListView,
  Note,
  Picture,
  PictureButton,
  Sheet,
  Tag,
  TextButton,
  Well,
} from '#client/kit/index.ts';

const { ui, member } = R.common;

/**
 * The width is tied to LIST: three cards of 322 and two gaps of 18 make 1002, so all three fit
 * without scrolling. Widening a card or adding a fourth makes the row overflow the mask.
 */
const CARD = { w: 322, h: 452 };
const LIST = { w: 1002, h: 452 };

/** An amount of beans and what it is for. */
const Beans = ({ caption, name, size, y }: { caption: string; name: string; size: number; y: number }): Element => (
  <node y={y} h={size + 6}>
    <Layout resize="container" spacingX={6} />
    <Note text={caption} size={19} bold />
    <Picture src={R.common.public.items[50]} w={size * 1.1} h={size * 1.1} />
    <Figures name={name} size={size} color={INK.gain} />
  </node>
);

/**
 * The unfolded benefits sheet, inactive at first. At 196 high around y -4 it reaches from 94 down
 * to -102, so it covers the daily rewards and both bean amounts of the card. Two columns of 132
 * with a gap of 8 use 272 of the list's 284.
 */
const Benefits = (): Element => (
  <Sheet name="nd_unfold" tone="sky" w={304} h={196} y={-4} active={false}>
    <ListView name="rewardList" render="onRenderRewardList" w={284} h={180} columns={2} gap={{ x: 8, y: 0 }}>
      <node w={132} h={82}>
        <Picture name="icon" w={46} h={46} y={12} />
        <Note name="name" size={18} bold y={-25} w={130} h={26} />
      </node>
    </ListView>
  </Sheet>
);

/**
 * Both folds of a card use the same position, so exactly one should be active at a time. The sign
 * becomes part of the texture key, for example down gives sign_down, which is why its type is
 * limited to up and down.
 */
const Fold = ({
  name,
  text,
  sign,
  active,
}: Record<'name' | 'text', string> & { sign: 'up' | 'down'; active: boolean }) => (
  <PictureButton name={name} face={ui.tag_sky} w={122} h={32} y={-102} active={active}>
    <Note text={text} size={18} bold color={INK.white} x={-10} y={1} />
    <Picture src={ui[`sign_${sign}`]} w={20} h={20} x={42} y={1} />
  </PictureButton>
);

/**
 * The picture number selects member_card_0 to member_card_2. Benefits comes before the folds among
 * the children, so the fold button stays above the sheet's lower edge. The buttons btn_get and
 * btn_no occupy the same place and both start active, so code has to hide one of them; btn_no is
 * disabled from the start. A discount flag and a time tag hang on the upper edge of the card.
 */
const Card = ({ name, picture }: { name: string; picture: 0 | 1 | 2 }): Element => (
  <Sheet name={name} {...CARD}>
    <PrivilegeItem />
    <Picture src={member[`member_card_${picture}`]} w={192} h={120} y={155} />
    <Beans caption="立得" name="lbl_rightGet" size={33} y={69} />
    <Well w={290} h={88} y={-1}>
      <Note text="每日补给" size={18} bold x={-98} />
      <ListView name="sv_reward" render="onRenderDayRewardList" across w={180} h={80} x={48} gap={8}>
        <node w={84} h={80}>
          <Picture name="sp_icon" w={44} h={44} y={11} />
          <Figures name="lbl_num" size={18} y={-27} w={84} />
          <Tag name="nd_received" text="已领" tone="leaf" w={50} y={10} />
        </node>
      </ListView>
    </Well>
    <Beans caption="共" name="lbl_tips" size={23} y={-67} />
    <Figures name="lbl_dayGet" active={false} />
    <Benefits />
    <Fold name="nd_spread" text="会员权益" sign="down" active />
    <Fold name="nd_pack" text="收起权益" sign="up" active={false} />
    <Picture name="nd_discount" src={ui.flag_coral} w={64} h={34} x={-129} y={186}>
      <ButtonText name="lbl_discount" size={20} y={3} x={-2} edge={null} />
    </Picture>
    <Picture name="nd_time" src={ui.tag_leaf} w={122} h={28} x={94} y={206}>
      <Note name="lbl_time" size={18} bold color={INK.white} w={112} />
    </Picture>
    <TextButton name="btn_get" text="领取" size="s" x={-76} y={-155} />
    <TextButton name="btn_no" text="明日再来" size="s" tone="wood" x={-76} y={-155} disable />
    <PictureButton name="btn_buy" face={ui.btn_coral_s} down={ui.btn_coral_s_down} w={146} h={54} x={76} y={-155}>
      <ButtonText name="price" size={25} y={3} edge={EDGE.coral} w={128} />
    </PictureButton>
    <ListPrice name="oldPrice" size={18} y={-198} />
  </Sheet>
);

/**
 * The content node is anchored at its left edge and placed at -501, half of LIST.w, so the first
 * card begins at the left border of the view and the Layout extends the row to the right.
 */
export default prefab(() => (
  <node name="privilegeCenterDialog">
    <PrivilegeCenterDialog />
    <DialogFrame title="会员中心">
      <node name="cardList" {...LIST} y={10}>
        <ScrollView horizontal vertical={false} />
        <node name="view" {...LIST}>
          <Mask />
          <node name="content" x={-LIST.w / 2} h={LIST.h} anchorX={0}>
            <Layout spacingX={18} resize="container" />
            <Card name="item_free" picture={0} />
            <Card name="item_gold" picture={1} />
            <Card name="item_diamond" picture={2} />
          </node>
        </node>
      </node>
      <Note text="不同档次权益可叠加使用，获得双重权益哟！" size={18} bold y={-236} color={INK.gold} />
      <Note text="以上会员有效期生效　游戏道具仅供娱乐，请理智消费" size={18} y={-262} color={INK.faint} />
    </DialogFrame>
  </node>
));
