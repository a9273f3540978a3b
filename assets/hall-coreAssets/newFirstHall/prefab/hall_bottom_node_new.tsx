import { type Element, Layout, prefab, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Button } from '#client/framework/ui/components/button/Button.ts';
import { HallBottomNew } from '#client/hall/hall_bottom/HallBottomNew.ts';
import { ButtonText, IconButton, INK, Picture, pressAt } from '#client/kit/index.ts';
import type { Children } from '#client/kit/place.ts';
import { GameTaskIndicatorView } from '#client/src/manor/core/task/GameTaskIndicatorView.ts';
import { Dot } from '../../parts/dot.tsx';
import { TappingHand } from '../../parts/hand.tsx';
import { FastStart } from '../../parts/start.tsx';

const { icon } = R['hall-coreAssets'].texture;
const { ui } = R.common;
const WOOD = 0x4a2a1c;
const SIZE = 62;
/** X of the first button, from the middle of the window. */
const FIRST = -599;
const STEP = 102;

type Picture = 'shop' | 'bag' | 'welfare' | 'task' | 'rank';
const Entry = ({
  name,
  picture,
  caption,
  place,
  children,
}: {
  name: string;
  picture: Picture;
  caption: string;
  place: number;
  children?: Children;
}) => (
  <IconButton name={name} icon={icon[picture]} caption={caption} size={SIZE} edge={WOOD} x={FIRST + place * STEP} y={8}>
    <Dot size={SIZE} />
    {children}
  </IconButton>
);

const More = ({
  name,
  picture,
  caption,
}: {
  name: string;
  picture: 'setting' | 'service' | 'circle' | 'safe' | 'mail';
  caption: string;
}) => (
  <IconButton name={name} icon={icon[picture]} caption={caption} size={56} color={INK.main} edge={null}>
    <Dot size={56} />
  </IconButton>
);

export const HallBottomNode = (): Element => (
  <node name="hall_bottom_node_new" h={92}>
    <Widget left={0} right={0} bottom={0} />
    <HallBottomNew />
    <node name="nd_area" h={92}>
      <Widget left={0} right={0} />
      <Picture src={ui.foot_bar} h={92}>
        <Widget left={0} right={0} />
      </Picture>
      <Entry name="btn_shop" picture="shop" caption="商城" place={0} />
      <Entry name="btn_bag" picture="bag" caption="背包" place={1} />
      <Entry name="btn_welfare" picture="welfare" caption="福利" place={2} />
      <Entry name="btn_task" picture="task" caption="任务" place={3}>
        <GameTaskIndicatorView />
        <TappingHand name="nd_hand" y={16} angle={180} active={false} />
      </Entry>
      <Entry name="btn_rank" picture="rank" caption="排行榜" place={4} />
      <IconButton name="btn_more" caption="更多" size={SIZE} edge={WOOD} x={FIRST + 5 * STEP} y={8}>
        <Picture src={ui.round_wood} w={54} h={58} y={11} />
        <Picture src={ui.sign_menu} w={39} h={39} y={13} />
        <Dot size={SIZE} />
      </IconButton>
      <node name="btn_manor" x={31} y={20} w={168} h={132}>
        <Button {...pressAt()} />
        <Picture src={icon.farm} w={104} h={104} y={14} />
        <ButtonText text="Ambervale庄园" size={24} edge={WOOD} y={-39} />
        <Dot size={80} lift={14} />
      </node>
      <node name="nd_start">
        <Widget right={191} />
        <FastStart y={26} />
      </node>
      <node name="nd_moreBar" x={-28} y={126} active={false}>
        <Picture src={ui.bubble_down} x={-112} h={138} anchorX={0}>
          <Layout spacingX={4} padding={{ left: 24, right: 24, top: 18 }} resize="container" />
          <More name="btn_setting" picture="setting" caption="设置" />
          <More name="btn_customerService" picture="service" caption="客服" />
          <More name="btn_gameClub" picture="circle" caption="游戏圈" />
          <More name="btn_safeBox" picture="safe" caption="保险箱" />
          <More name="btn_mail" picture="mail" caption="邮件" />
        </Picture>
      </node>
    </node>
  </node>
);

export default prefab(HallBottomNode);
