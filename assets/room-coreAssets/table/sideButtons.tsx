import { type Element, Layout, Sprite, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { ButtonText, EDGE, Hint, RedDot } from '#client/kit/index.ts';
import type { Children } from '#client/kit/place.ts';
import { RoomLuckyboxControl } from '#client/room/activity/luckyBox/RoomLuckyboxControl.ts';
import { roomFreeVipControl as FreeVip } from '#client/room/activity/freeVip/roomFreeVipControl.ts';
import { RoomReturnGiftCrl } from '#client/room/activity/returnGift/RoomReturnGiftCrl.ts';
import { RightButtonArea } from '#client/room/activity/RightButtonArea.ts';
import { RoomWinDouCrl } from '#client/room/activity/roomWinDou/RoomWinDouCrl.ts';

const { lucky_box, lucky_box_lit, jar_full } = R['activity-assets'].texture.prize;
const { icon_propBag } = R.common.public.texture.prop;
const SIZE = 68;

interface ButtonProps {
  name: string;
  picture: typeof lucky_box;
  caption: string;
  children?: Children;
}

/** Its first child is the red point. */
const SideButton = ({ name, picture, caption, children }: ButtonProps): Element => (
  <node name={name} w={SIZE} h={SIZE}>
    <Sprite spriteFrame={picture} />
    <RedDot name="red_point" x={26} y={26} active={false} />
    <ButtonText text={caption} y={-36} size={19} edge={EDGE.dark} />
    {children}
  </node>
);

/** A word beside a button, to its left. */
const Word = ({ text }: { text?: string }): Element => (
  <node name="bubble" x={-190} active={false}>
    <Hint text={text} w={290} />
  </node>
);

/** Beside the first of the activities: below them sits a player. */
export const FreeMembership = (): Element => (
  <SideButton name="btn_freeVip" picture={R.common.member.vip_free} caption="免费会员">
    <Widget right={112} centerY={194} />
    <FreeVip />
  </SideButton>
);

/** The activities at the right edge of the table. */
export const SideButtons = (): Element => (
  <node name="nd_rightArea" w={SIZE} h={300}>
    <Widget right={20} centerY={78} />
    <Layout type="vertical" spacingY={26} />
    <RightButtonArea />
    <SideButton name="btn_luckyBox" picture={lucky_box} caption="幸运宝箱">
      <RoomLuckyboxControl box_sp={[lucky_box_lit, lucky_box] as never} />
      <Word />
    </SideButton>
    <SideButton name="btn_returnGift" picture={icon_propBag} caption="回归大礼">
      <RoomReturnGiftCrl />
    </SideButton>
    <SideButton name="btn_winDou" picture={jar_full} caption="赢豆罐">
      <RoomWinDouCrl />
      <Word text="您的挑战时间已到期！" />
    </SideButton>
    <SideButton name="btn_superValueGift" picture={icon_propBag} caption="超值礼包" />
    <SideButton name="btn_cheer" picture={R['room-coreAssets'].texture.mark.cheer_4} caption="助威" />
  </node>
);
