import { type Element, Layout, Sprite, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { ButtonText, EDGE, Hint, RedDot } from '#client/kit/index.ts';
import type { Children } from '#client/kit/place.ts';
import { TapsOnText } from '#client/kit/TapsOnText.ts';
import { roomFreeVipControl as FreeVip } from '#client/room/activity/freeVip/roomFreeVipControl.ts';
import { RoomLuckyboxControl } from '#client/room/activity/luckyBox/RoomLuckyboxControl.ts';
import { RoomNoviceGiftCrl } from '#client/room/activity/noviceGift/RoomNoviceGiftCrl.ts';
import { RoomReturnGiftCrl } from '#client/room/activity/returnGift/RoomReturnGiftCrl.ts';
import { RightButtonArea } from '#client/room/activity/RightButtonArea.ts';
import { RoomWinDouCrl } from '#client/room/activity/roomWinDou/RoomWinDouCrl.ts';

const { gift, prize } = R['activity-assets'].texture;
const { icon_propBag } = R.common.public.texture.prop;
const SIZE = 68;

interface ButtonProps {
  name: string;
  picture: typeof prize.lucky_box;
  caption: string;
  children?: Children;
}

/** Its first child is the red point. */
const SideButton = ({ name, picture, caption, children }: ButtonProps): Element => (
  <node name={name} w={SIZE} h={SIZE}>
    <Sprite spriteFrame={picture} />
    <RedDot name="red_point" x={26} y={26} active={false} />
    <ButtonText name="label" text={caption} y={-36} size={19} edge={EDGE.dark} />
    <TapsOnText />
    {children}
  </node>
);

/** A text below a button. */
const Word = ({ text }: { text?: string }): Element => (
  <node name="bubble" y={-74} active={false}>
    <Hint text={text} w={290} />
  </node>
);

/**
 * The activity buttons in a row at the upper right of the table. They leave room at the right for the price of the hand, and
 * above the head of the player there.
 */
export const SideButtons = (): Element => (
  <node name="nd_rightArea" h={SIZE} anchorX={1}>
    <Widget right={310} top={96} />
    <Layout resize="container" spacingX={30} />
    <RightButtonArea />
    <SideButton name="btn_cheer" picture={R.common.public.items[117]} caption="助威" />
    <SideButton name="btn_superValueGift" picture={icon_propBag} caption="超值礼包" />
    <SideButton name="btn_freeVip" picture={R.common.member.vip_free} caption="免费会员">
      <FreeVip />
    </SideButton>
    <SideButton name="btn_noviceGift" picture={gift.rocket} caption="新手礼包">
      <RoomNoviceGiftCrl />
    </SideButton>
    <SideButton name="btn_winDou" picture={prize.jar_full} caption="赢豆罐">
      <RoomWinDouCrl />
      <Word text="您的挑战时间已到期！" />
    </SideButton>
    <SideButton name="btn_returnGift" picture={gift.returnGift} caption="回归大礼">
      <RoomReturnGiftCrl />
    </SideButton>
    <SideButton name="btn_luckyBox" picture={prize.lucky_box} caption="幸运宝箱">
      <RoomLuckyboxControl box_sp={[prize.lucky_box_lit, prize.lucky_box] as never} />
      <Word />
    </SideButton>
  </node>
);
