/*
 * Builds the controls that stay at the edges of the window: the bottom bar with title score,
 * hearts, chat and task, the area at the left, the offer button and the menu corner. A `Widget`
 * pins each group to its side of the window, while the parts inside are placed relative to the
 * group, so a change of window size moves whole groups and leaves their insides alone. Parts that
 * depend on the kind of room or on the moment start inactive and wait for the scripts to show
 * them.
 */
import { type Element, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, INK, Note, OffCorner, Picture, RedDot, RoundButton, TextButton } from '#client/kit/index.ts';
import { RoomDateTaskControl } from '#client/room/activity/task/RoomDateTaskControl.ts';
import { BottomUIChange, LeftArea } from '#client/room/main/ui/BottomUIChange.ts';
import { ButtonBoxSet } from '#client/room/main/ui/ButtonBoxSet.ts';
import { RoomPayOneCrl } from '#client/room/main/ui/RoomPayOneCrl.ts';
import { Chat } from './chat.tsx';
import { Layer } from './layer.tsx';
import { RoomMenu } from './menu.tsx';
import { TitleScore } from './score.tsx';

/**
 * `ui.shade` is the backing under the white figures and tips here, so another picture for it must
 * still contrast with white.
 */
const { ui } = R.common;
/**
 * The order matters where these go into `spf_heart`, not here: the full heart is element 0 and the
 * empty one element 1. The script receives a plain array, so swapped elements would swap the
 * pictures without any error of types.
 */
const { heart_empty, heart_full } = R['room-coreAssets'].texture.mark;

/** The bar at the lower edge. */
const Bottom = (): Element => (
  <Layer name="ui_bottom">
    <BottomUIChange spf_heart={[heart_full, heart_empty]} />
    <node name="nd_middle" w={216} h={48}>
      <Widget centerX={0} bottom={6} />
      <TitleScore />
      <Picture name="room_power_bg" src={ui.shade} w={150} h={40} active={false} />
      <Picture name="room_power_tips_bg" src={ui.shade} w={260} h={40} y={48} active={false} />
      <Picture name="room_power_tscore_bg" src={ui.shade} w={150} h={40} y={48} active={false}>
        <Figures name="label" size={20} color={INK.white} />
      </Picture>
      <Figures name="room_friendPlayCount" size={22} color={INK.white} active={false} />
    </node>
    <node name="nd_chatPlace" w={56} h={60}>
      <Widget right={24} bottom={8} />
      <OffCorner />
      <RoundButton name="btn_chat" sign="chat" tone="amber" />
    </node>
    <Chat />
    <node name="task" w={56} h={60}>
      <Widget right={110} bottom={8} />
      <OffCorner />
      <RoomDateTaskControl />
      <Picture src={R['room-coreAssets'].texture.mark.task} w={48} h={48} />
      <RedDot name="nd_finishRedPoint" count="0" x={22} y={20} active={false} />
    </node>
  </Layer>
);

/** The menu button, or in a friend room the exit. */
const Corner = (): Element => (
  <node name="nd_buttonBox" w={56} h={60}>
    <ButtonBoxSet />
    <Widget left={24} top={18} />
    <RoundButton name="btn_menu" sign="menu" />
    <node name="btn_dissolve" w={132} h={54} x={38} active={false}>
      <TextButton name="leave" size="s" tone="wood" text="退出" />
      <TextButton name="dissolve" size="s" tone="coral" text="解散" />
    </node>
    <RoomMenu name="nd_menu" x={72} y={-38} />
    <Picture name="prop_tips" src={ui.shade} w={220} h={54} x={190} active={false}>
      <Note name="label" size={18} color={INK.white} w={200} h={44} />
    </Picture>
    <node name="gridPos" x={313} y={38} />
  </node>
);

/** Reopens the offer after a lost hand, for a few minutes. */
const PayOne = (): Element => (
  <node name="nd_payOnePlace" w={84} h={70}>
    <Widget left={104} top={12} />
    <OffCorner />
    <node name="nd_payOne" w={84} h={70}>
      <RoomPayOneCrl />
      <Picture src={ui.medallion} w={56} h={56} y={8} />
      <Picture src={R.common.public.texture.prop.icon_beans04} w={42} h={42} y={9} />
      <Picture src={ui.shade} w={72} h={26} y={-24}>
        <Figures name="label_time" size={18} color={INK.white} />
      </Picture>
    </node>
  </node>
);

/** Everything at the edges of the window. */
export const Edges = (): Element => (
  <Layer name="layer_top_around">
    <Bottom />
    <node name="nd_leftArea" w={90} h={300}>
      <LeftArea />
      <Widget left={24} centerY={-20} />
    </node>
    <PayOne />
    <Corner />
  </Layer>
);
