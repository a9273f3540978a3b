import { type Element, Widget } from '#engine';
import { R } from '#client/core/common/reference/R.ts';
import { Figures, INK, Note, Picture, RoundButton } from '#client/kit/index.ts';
import { Layer } from './layer.tsx';

/** The bar at the foot: the title's score, and the way to the chat. */
const Bottom = (): Element => (
  <Layer name="ui_bottom">
    <node name="nd_score" w={216} h={48}>
      <Widget centerX={0} bottom={6} />
      <Picture name="room_score_bg" src={R.common.ui.shade} w={216} h={40}>
        <Picture src={R.common.title.imprint} w={32} h={32} x={-84} />
        <Note text="头衔分" size={18} color={INK.white} align="left" x={-62} />
        <Figures name="lab_score" size={24} color={0xffc94d} x={56} w={80} />
      </Picture>
    </node>
    <node name="nd_chatButton" w={56} h={60}>
      <Widget right={24} bottom={8} />
      <RoundButton name="btn_chat" sign="chat" tone="amber" />
    </node>
    <node name="task" w={56} h={60}>
      <Widget right={110} bottom={8} />
    </node>
  </Layer>
);

/** The way to the menu, and whatever hangs below it. */
const Corner = (): Element => (
  <node name="nd_buttonBox" w={56} h={60}>
    <Widget left={24} top={18} />
    <RoundButton name="btn_menu" sign="menu" />
  </node>
);

/** What stands at the edges of the window. */
export const Edges = (): Element => (
  <Layer name="layer_top_around">
    <Bottom />
    <Corner />
    <node name="nd_leftArea" w={90} h={300}>
      <Widget left={24} centerY={-20} />
    </node>
  </Layer>
);
