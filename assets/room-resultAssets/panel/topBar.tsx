import { type Element, Layout, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import {
  CloseButton,
  Edge,
  Hint,
  OffCorner,
  Picture,
  RedDot,
  RoundButton,
  type RoundButtonProps,
  TextButton,
} from '#client/kit/index.ts';
import { RoomWinDouCrl } from '#client/room/activity/roomWinDou/RoomWinDouCrl.ts';
import { ResultTopLayer } from '#client/room/main/result/ui/ResultTopLayer.ts';
import { MoneyBar } from '#client/src/common/MoneyBar.tsx';
import { RoomMenu } from '../../room-coreAssets/table/menu.tsx';

const SIZE = 50;

const Tool = (props: RoundButtonProps): Element => <RoundButton size={SIZE} {...props} />;

/** Money at the left, buttons to leave the result at the right. */
export const TopBar = (): Element => (
  <node name="top_area" active={false}>
    <Widget left={0} right={0} top={0} bottom={0} />
    <ResultTopLayer />
    <Edge left={28} top={24}>
      <MoneyBar slots={['coin']} anchorX={0} y={-24} />
      <TextButton
        name="btn_addBean"
        text="礼包"
        tone="coral"
        size="s"
        icon={R.common.public.texture.prop.icon_beans04}
        x={268}
        y={-24}
      />
      <RoundButton name="btn_menu" sign="menu" size={50} x={25} y={-83} />
      <RoomMenu name="nd_menuLan" quit="关闭结算" x={100} y={-118} />
    </Edge>
    <Edge right={24} top={20}>
      <OffCorner />
      <CloseButton x={-29} y={-29} />
      <node name="nd_tools" anchorX={1} x={-78} y={-23}>
        <Layout resize="container" spacingX={32} />
        <Tool name="btn_toKsong" sign="exit" caption="返回" />
        <Tool name="btn_pack" sign="info" caption="背包">
          <RedDot name="red_point" x={20} y={20} />
        </Tool>
        <Tool name="btn_winBean" caption="赢豆罐">
          <Picture src={R['activity-assets'].texture.prize.jar_full} w={40} h={40} y={2} />
          <RedDot name="red_point" x={20} y={20} active={false} />
          <RoomWinDouCrl />
          <node name="bubble" y={-80} active={false}>
            <Hint text="您的挑战时间已到期！" w={290} />
          </node>
        </Tool>
        <Tool name="btn_replay" sign="play" caption="回放" />
        <Tool name="btn_gameRecord" sign="copy" caption="战绩" />
        <Tool name="btn_safebox" sign="lock" caption="保险箱" />
      </node>
    </Edge>
  </node>
);
